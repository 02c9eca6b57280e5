// Warns the player that leaving or giving up a level loses something in an event.
#pragma once

#include <functional>

class Button;
class LevelCollection;
class UIWindow;

class DiscontinueWarningController {
public:
    // The first event that has something to say asks, and then `stay` or `leave` is called.
    // Returns false, and calls neither, if no event asks.
    static bool Open(LevelCollection& level, std::function<void()> stay, std::function<void()> leave, bool failed);
    // For the window of such an event: either button closes it, and then `answer` is called. The cross means "stay".
    static void Ask(UIWindow& window, bool failed, Button& leave, Button& stay, const std::function<void(bool leaves)>& answer);
    // Their texts: "Stop here", and "Keep cooking" or, after a loss, "One more chance".
    static void LabelButtons(bool failed, const Button& leave, const Button& stay);
};
