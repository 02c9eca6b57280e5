// The bubble that explains the boosts of a window.
#pragma once

#include "views/BoostBubbleView.h"

class Node;

class BubbleGroupController {
public:
    static void Show(BoostBubbleView& bubble, bool isActivityLevel = false);
    static void ShowUntilTap(Node& bubble);          // any tap hides it, and still reaches what it was meant for
    static bool HideIn(const Node& window);          // hides the bubble of this window, for the back key; false if none is shown
};
