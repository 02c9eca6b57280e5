// The calendar of the daily presents.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/DailyBonusUIView.h"

class DailyBonusUIController : public WindowOf<DailyBonusUIView> {
private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void RefreshUI();
    void OnClaimButtonClick();
    void OnDoubleClaimButtonClick();
    void Claim(int ratio);

    int shown = 0;                                   // DailyBonusModel::ShowDay when the window was last refreshed
    bool claimable = false;
};
