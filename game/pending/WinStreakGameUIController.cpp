/*
 * Creates no win-streak display under the node, and returns null.
 */
#include "game/activity/challenge/win_streak/WinStreakGameUIController.h"

WinStreakGameUIController* WinStreakGameUIController::Create(LevelCollection&, Node&) { return nullptr; }
