// Reminds of the row of won levels before a level is left or given up.
#pragma once

#include <functional>

class LevelCollection;

class WinStreakWarningController {
public:
    // The player goes back to the window before, or leaves. False when it does not open: neither is called.
    static bool Open(LevelCollection& level, std::function<void()> openLast, std::function<void()> leave, bool failed);
};
