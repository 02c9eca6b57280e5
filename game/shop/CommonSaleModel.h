// The sales that the server announces.
#pragma once

#include "engine/core/Manager.h"

class CommonSaleModel : public Manager<CommonSaleModel> {
public:
    void RequestActivityInfosFromServer();
    void TryPullBundleRes();                                 // downloads what they lack
    void CheckActivityResState();
};
