// The cake as it stands in the lobby, and on the screen of an event: what it bakes and how long that takes, with a badge when
// something is ready. A tap takes it, or else opens the cake's window. It shows itself only to players who have come that far.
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
