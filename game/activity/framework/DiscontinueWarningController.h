// Tells that what a level's guests have left is lost when the level is left or given up.
#pragma once

#include <functional>

class Button;
class LevelCollection;
class UIWindow;

class DiscontinueWarningController {
public:
    // The first event that would lose something asks: the player stays, or leaves. False when there is nothing to lose: neither
    // is called.
    static bool Open(LevelCollection& level, std::function<void()> stay, std::function<void()> leave, bool failed);
    // For the window of such an event: it goes with either button, and then the answer comes. The cross says "stay" after a loss,
    // and only closes the window before.
    static void Ask(UIWindow& window, bool failed, Button& leave, Button& stay, const std::function<void(bool leaves)>& answer);
    // They say where they lead: out of the kitchen or back to work; after a loss to its end, or to the offer of another chance.
    static void NameButtons(bool failed, const Button& leave, const Button& stay);
};
