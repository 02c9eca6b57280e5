/*
 * Open returns false and drops both callbacks without running either.
 */
#include "game/activity/challenge/win_streak/WinStreakWarningController.h"

bool WinStreakWarningController::Open(LevelCollection&, std::function<void()>, std::function<void()>) { return false; }
