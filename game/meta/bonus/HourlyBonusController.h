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
    void Rest();                                     // the rest of a double click buys nothing

    double restsUntil = 0;                           // in real time
};
