// The cake's button, in the lobby and on the screens of events: what the cake bakes and how long that takes, with a badge when something is
// ready. A tap collects it, or else opens the cake's window. The button is hidden until the player is far enough in the game.
#pragma once

#include "engine/motion/Tween.h"
#include "views/HourlyBonusButtonView.h"

class HourlyBonusButtonController : public Component {
public:
    bool TryShowGuide();                             // points at it, the first time

private:
    void Created() override;
    void Started() override;
    void Refresh();
    void OnClickCandyButton();
    Routine StartGuider();

    HourlyBonusButtonView view;
    Tween countdown;
};
