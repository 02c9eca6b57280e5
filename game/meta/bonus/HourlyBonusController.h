// Shows the level of the cake that bakes treats: how many it bakes now, and how many at the next level, which costs diamonds.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/HourlyBonusView.h"

class HourlyBonusController : public WindowOf<HourlyBonusView> {
public:
    static constexpr const char* Path = "Common/HourlyBonus";
    static HourlyBonusController* Open();

private:
    void PrivateAwake() override;
    void OnReloadWindow() override;
    void ReloadUi();
    void OnClickUpLevelButton();
};
