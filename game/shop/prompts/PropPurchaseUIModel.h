// Sells one more of something on the spot.
#pragma once

#include "engine/core/Manager.h"

struct UtilityItemStore;

class PropPurchaseUIModel : public Manager<PropPurchaseUIModel> {
public:
    void OpenPropPurchase(int utilityId);
    // Pays and gives; what the player lacks for it he may get for diamonds. `done` comes once: whether he has bought it.
    void Buy(const UtilityItemStore& item, std::function<void(bool)> done);
};
