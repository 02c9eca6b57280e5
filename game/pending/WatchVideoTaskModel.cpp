/*
 * Keeps reward videos locked and unwatchable, with a null current reward that callers have to
 * check for.
 */
#include "game/meta/bonus/WatchVideoTaskModel.h"

bool WatchVideoTaskModel::IsRVUnlocked() const { return false; }

bool WatchVideoTaskModel::CanWatchAd() const { return false; }

void WatchVideoTaskModel::TryResetTask() {}

const RewardsConfig* WatchVideoTaskModel::GetCurrentReward() const { return nullptr; }
