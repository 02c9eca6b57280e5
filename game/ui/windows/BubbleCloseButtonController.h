// Takes all taps, above everything, while a bubble or a short film is shown.
#pragma once

#include "engine/core/Component.h"

class BubbleCloseButtonController : public Component {
public:
    // It goes after `seconds` (0: not by itself), or with a tap when `canClick`, and then calls `done`. A second one is refused.
    static bool Open(std::function<void()> done, float seconds, bool canClick);
    static void Close();
};
