/*
 * Reports a closed activity with no buffs, a percent of 0 and a win count of 0, while still naming
 * WinStreak as its resource folder.
 */
#include "game/activity/challenge/win_streak/WinStreakActivityModel.h"

bool WinStreakActivityModel::IsActivityOpened() const { return false; }

std::string WinStreakActivityModel::ActivityId() const { return {}; }

std::string WinStreakActivityModel::GetResFolder() const { return "WinStreak"; }

// EnterGamePreController passes this list to ResetByGame, so being empty it starts a level without
// streak buffs.
std::vector<BoostTypeEnum> WinStreakActivityModel::GetActivedBuffs() const { return {}; }

bool WinStreakActivityModel::IsHaveBuff(BoostTypeEnum) const { return false; }

float WinStreakActivityModel::GetActivedPercent() const { return 0; }

int WinStreakActivityModel::GetLevelCountLimitWithReward() const { return 0; }

int WinStreakActivityModel::GetWinLevelContinuousAmount() const { return 0; }

// Saving, recovering and resetting do nothing, so in whatever order they are called the win count
// reads 0.
void WinStreakActivityModel::SaveCurrentWinCount() {}

void WinStreakActivityModel::RecoveryWinCount() {}

void WinStreakActivityModel::ResetSaveWinCount() {}
