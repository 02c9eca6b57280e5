// The lobby's way back to the offer of a boost that ran out, and how long that lasts. No list has it now; this would put it there:
//
//     ACTIVITY_BUTTON(BoostSpecialOfferButtonController, 25, "Common/SaleButton")
#pragma once

#include "game/activity/framework/ActivityButtonListController.h"
#include "views/SaleButtonView.h"

class BoostSpecialOfferButtonController : public ActivityButtonOf<SaleButtonView> {
public:
    static bool Shown();
    void Refresh() override;

private:
    void PrivateAwake() override;
};
