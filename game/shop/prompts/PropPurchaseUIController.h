// Sells an item at the price in a row of "utilityitemstore".
#pragma once

#include "game/services/MonetizationEvents.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PropPurchaseUIView.h"

struct UtilityItemStore;

class PropPurchaseUIController : public WindowOf<PropPurchaseUIView> {
public:
    static PropPurchaseUIController* Open(const UtilityItemStore& item, const BIIAPExtra& extra);
    static BIIAPExtra Extra();                       // of the open window; empty if there is none

private:
    void PrivateAwake() override;
    void SetData(const UtilityItemStore& item, const BIIAPExtra& extra);
    void OnClick();

    const UtilityItemStore* item = nullptr;
    BIIAPExtra extra;                                // for analytics, if the player goes on to the shop
};
