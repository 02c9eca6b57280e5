// Sells one more of something, for what a row of "utilityitemstore" says.
#pragma once

#include "game/services/MonetizationEvents.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PropPurchaseUIView.h"

struct BoostConfig;
struct UtilityItemStore;

class PropPurchaseUIController : public WindowOf<PropPurchaseUIView> {
public:
    static PropPurchaseUIController* Open(const UtilityItemStore& item, const BIIAPExtra& extra);
    static BIIAPExtra Extra();                       // of the open one; empty when there is none

private:
    void PrivateAwake() override;
    void SetData(const UtilityItemStore& item, const BIIAPExtra& extra);
    void OnClick();

    const UtilityItemStore* item = nullptr;
    const BoostConfig* present = nullptr;            // its first pack, while that costs nothing: he gets it instead
    BIIAPExtra extra;                                // from where the player comes to the shop
};
