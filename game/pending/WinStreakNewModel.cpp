/*
 * Reports itself closed and keeps no points or wins.
 */
#include "game/activity/challenge/weekly_win_streak/WinStreakNewModel.h"

bool WinStreakNewModel::IsOpen() const { return false; }

void WinStreakNewModel::AddPoint() {}

// Adds no win, but calls done as TryResetWinCount does, so the flow goes on after a win or a loss.
void WinStreakNewModel::TryAddWinCount(std::function<void()> done) { if (done) done(); }

void WinStreakNewModel::TryResetWinCount(std::function<void()> done) { if (done) done(); }

void WinStreakNewModel::ResetWinCount(bool) {}

void WinStreakNewModel::CreatPoint(Node&) {}
