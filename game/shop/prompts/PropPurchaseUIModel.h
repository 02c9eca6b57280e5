// Sells one more of something on the spot.
#pragma once

#include "engine/core/Manager.h"

class PropPurchaseUIModel : public Manager<PropPurchaseUIModel> {
public:
    void OpenPropPurchase(int utilityId);
};
