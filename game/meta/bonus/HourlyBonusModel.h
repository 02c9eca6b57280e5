// A cake that bakes treats, also while the player is away: so many every few hours, and more of them the higher its level. Times are
// those of the server's clock, and of this device's while there is no server.
#pragma once

#include "engine/core/Manager.h"

struct HourlyBonusConfig;

class HourlyBonusModel : public Manager<HourlyBonusModel> {
public:
    bool ShouldShowHourlyBonusIcon() const;

    int GetHourlyBonusLevel() const;                 // from 1 on
    int GetRewardNum() const;                        // treats that it bakes at this level
    const HourlyBonusConfig* GetNextLevelConfig() const;   // null at the highest one
    bool UpLevel();                                  // for diamonds; false when they are too few. What bakes goes on

    int Held() const;                                // treats that the player has
    static int Most();                               // from so many on he gets no more of them here
    int64_t GetRefreshTime() const;                  // milliseconds until the next ones are ready; 0 when they are
    bool CanCollect() const { return GetRefreshTime() == 0 && Held() < Most() && GetRewardNum() > 0; }
    int GetReward();                                 // takes them, saves that and bakes anew; 0 when there is nothing to take
};
