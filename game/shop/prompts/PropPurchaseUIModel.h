// Sells single items wherever the player needs one.
#pragma once

#include "engine/core/Manager.h"
#include "game/services/MonetizationEvents.h"

struct UtilityItemStore;

class PropPurchaseUIModel : public Manager<PropPurchaseUIModel> {
public:
    // `extra`: for analytics, if the player goes on to buy gems for it.
    void OpenPropPurchase(int utilityId, const BIIAPExtra& extra = {});
    // Takes the price and gives the item; diamonds can replace what the player lacks. `done` is called once: false if the player can try
    // again, for example with gems from the shop.
    void Buy(const UtilityItemStore& item, std::function<void(bool)> done);
};
