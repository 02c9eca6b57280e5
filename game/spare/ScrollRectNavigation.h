// Put beside a scroll view: scrolls one of its items to the middle, as far as the ends allow.
#pragma once

#include "engine/motion/Tween.h"

class ScrollRectNavigation : public Component {
public:
    void FocusOnItem(const Node& item);                  // at once
    void ScrollToItem(const Node& item, float time);

private:
    Tween moving;
};
