// Warns the player that leaving or giving up a level loses what its guests have left.
#pragma once

#include <functional>

class Button;
class LevelCollection;
class UIWindow;

class DiscontinueWarningController {
public:
    // The first event that would lose something asks, then `stay` or `leave` is called. Returns false, and calls neither, if there is
    // nothing to lose.
    static bool Open(LevelCollection& level, std::function<void()> stay, std::function<void()> leave, bool failed);
    // For the window of such an event: either button closes it, and then `answer` is called. After a loss the cross means "stay"; before,
    // it only closes the window.
    static void Ask(UIWindow& window, bool failed, Button& leave, Button& stay, const std::function<void(bool leaves)>& answer);
    // Their texts say where they lead: out of the kitchen or back to work; after a loss to the end, or to the offer of another chance.
    static void LabelButtons(bool failed, const Button& leave, const Button& stay);
};
