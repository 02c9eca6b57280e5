// The bubble that tells what the boosts of a window do.
#pragma once

#include "views/BoostBubbleView.h"

class Component;

class BubbleGroupController {
public:
    static void Show(Component& window, BoostBubbleView& bubble);    // until the next tap
};
