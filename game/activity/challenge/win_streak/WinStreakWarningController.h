// Reminds the player of the winning streak before a level is left or given up.
#pragma once

#include <functional>

class LevelCollection;

class WinStreakWarningController {
public:
    // `openLast`: the player goes back to the window before. Returns false, and calls neither, if no window has opened.
    static bool Open(LevelCollection& level, std::function<void()> openLast, std::function<void()> leave, bool failed);
};
