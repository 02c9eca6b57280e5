// The window with the cake's level: what the cake bakes now, and what it would bake at the next level, which costs diamonds.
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
