// Tells that the row ends when the level is left.
#pragma once

#include <functional>

class LevelCollection;

class WinStreakWarningController {
public:
    // The player goes back to the window before, or leaves. False when there is nothing to lose: neither is called.
    static bool Open(LevelCollection& level, std::function<void()> openLast, std::function<void()> leave);
};
