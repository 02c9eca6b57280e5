// Makes the number on a label count up or down to another one:
//
//     UITweenNumber::Roll(*view.PointsText, 150, 0.3f, "{0}/500").OnComplete([this] { ... });
#pragma once

#include "engine/motion/Tween.h"

class Label;

class UITweenNumber : public Component {
public:
    // Starts from the number that the label shows now, the first one of "120/500". Replaces a count that is still running.
    static Tween Roll(Label& label, int to, float duration = 0.3f, std::string format = "{0}");
    static int NumberOn(const Label& label);                 // 0 if the label shows none

private:
    Tween rolling;
};
