// Sells one more of something on the spot.
#pragma once

#include "engine/core/Manager.h"
#include "game/services/MonetizationEvents.h"

struct UtilityItemStore;

class PropPurchaseUIModel : public Manager<PropPurchaseUIModel> {
public:
    // `extra`: where, should he go on to buy gems for it.
    void OpenPropPurchase(int utilityId, const BIIAPExtra& extra = {});
    // Pays and gives; what the player lacks for it he may get for diamonds. `done` comes once: whether he has bought it.
    void Buy(const UtilityItemStore& item, std::function<void(bool)> done);
};
