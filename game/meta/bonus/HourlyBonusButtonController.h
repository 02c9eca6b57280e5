// The cake's button, in the lobby and on the screens of events: how many treats the player has and when the next ones are ready, with a
// badge when they are. A tap collects them, or else opens the cake's window. The button is hidden until the player is far enough in the
// game.
#pragma once

#include "engine/motion/Tween.h"
#include "views/HourlyBonusButtonView.h"

class HourlyBonusButtonController : public Component {
public:
    bool TryShowGuide();                             // points at it, the first time

private:
    void Created() override;
    void Started() override;
    void LateStep() override;                        // treats count when they have landed
    void Refresh();
    void OnClickCandyButton();
    Routine StartGuider();

    HourlyBonusButtonView view;
    Tween countdown;
    int treats = 0;                                  // on the button
};
