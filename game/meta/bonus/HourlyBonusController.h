// The cake's level: what it bakes, and what it would bake at the next one, which diamonds buy.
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
