// Tells that what a level's guests have left is lost when the level is left or given up.
#pragma once

#include <functional>

class Button;
class LevelCollection;
class UIWindow;

class DiscontinueWarningController {
public:
    // The first event that would lose something asks: the player goes back to the window before, or leaves. False when there
    // is nothing to lose: neither is called.
    static bool Open(LevelCollection& level, std::function<void()> openLast, std::function<void()> leave, bool failed);
    // For the window of such an event: it goes with any of these buttons, and then the answer comes.
    static void Ask(UIWindow& window, Button& leave, std::initializer_list<Button*> stay, const std::function<void(bool leaves)>& answer);
};
