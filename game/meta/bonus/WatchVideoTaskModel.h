// Each video of the day brings more than the one before.
#pragma once

#include "engine/core/Manager.h"

struct RewardsConfig;

class WatchVideoTaskModel : public Manager<WatchVideoTaskModel> {
public:
    bool IsRVUnlocked() const;
    bool CanWatchAd() const;
    void TryResetTask();                                     // a new day has begun
    const RewardsConfig* GetCurrentReward() const;           // null when all were had
};
