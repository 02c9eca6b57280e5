// The bubble that explains the boosts of a window.
#pragma once

#include "views/BoostBubbleView.h"

class BubbleGroupController {
public:
    static void Show(BoostBubbleView& bubble, bool isActivityLevel = false);
};
