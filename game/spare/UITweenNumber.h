// Lets the number on a label roll to another one:
//
//     UITweenNumber::Roll(*view.PointsText, 150, 0.3f, "{0}/500").OnComplete([this] { ... });
#pragma once

#include "engine/motion/Tween.h"

class Label;

class UITweenNumber : public Component {
public:
    // From the number that it shows now, of "120/500" the first one. It takes the place of a roll that is under way.
    static Tween Roll(Label& label, int to, float duration = 0.3f, std::string format = "{0}");
    static int NumberOn(const Label& label);                 // 0 when it shows none

private:
    Tween rolling;
};
