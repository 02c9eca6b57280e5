// The offers that the server makes to one kind of player.
#pragma once

#include "engine/core/Manager.h"

class SpecialOfferSaleModel : public Manager<SpecialOfferSaleModel> {
public:
    void RequestActivityInfosFromServer();
    void TryPullBundleRes();
    void CheckActivityResState();
    void ResetUserGroup();                                   // another player has come
};
