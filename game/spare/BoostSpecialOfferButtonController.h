// A lobby button that reopens the offer for a boost that has run out, and shows the time left. It is in no list now; this adds it:
//
//     ACTIVITY_BUTTON(BoostSpecialOfferButtonController, 25, "Common/SaleButton")
#pragma once

#include "game/schedule/ActivityButton.h"
#include "views/SaleButtonView.h"

class BoostSpecialOfferButtonController : public ActivityButtonOf<SaleButtonView> {
public:
    static bool Shown();
    void Refresh() override;

private:
    void PrivateAwake() override;
};
