// The bubble that tells what the boosts of a window do.
#pragma once

#include "views/BoostBubbleView.h"

class Node;

class BubbleGroupController {
public:
    static void Show(BoostBubbleView& bubble, bool isActivityLevel = false);
    static void ShowUntilTap(Node& bubble);          // any tap, which still reaches what it is meant for
    static bool HideIn(const Node& window);          // the one that is shown there, for the back key; false: there is none
};
