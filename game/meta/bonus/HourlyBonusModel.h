// A cake that bakes treats every few hours, also while the player is away; the higher its level, the more of them. Uses the server's clock,
// or this device's while there is no server.
#pragma once

#include "engine/core/Manager.h"

struct HourlyBonusConfig;

class HourlyBonusModel : public Manager<HourlyBonusModel> {
public:
    bool ShouldShowHourlyBonusIcon() const;

    int GetHourlyBonusLevel() const;                 // from 1 on
    int GetRewardNum() const;                        // treats that it bakes at this level
    const HourlyBonusConfig* GetNextLevelConfig() const;   // null at the highest one
    bool UpLevel();                                  // costs diamonds; false: too few, or no next level. Also raises what is in the oven

    int TreatCount() const;                          // treats that the player has
    static int MaxTreats();                          // a player who has this many gets no more here
    int64_t GetRefreshTime() const;                  // milliseconds until the next ones are ready; 0 when they are
    bool CanCollect() const { return GetRefreshTime() == 0 && TreatCount() < MaxTreats() && GetRewardNum() > 0; }
    int GetReward();                                 // collects them, saves, and starts the next ones; 0 if there are none
};
