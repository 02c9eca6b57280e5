// What one restaurant is known for: a level from its improvements and its furniture, the rewards that levels bring, and the coins
// that it earns by itself.
#pragma once

#include "game/config/MapTables.h"
#include "game/economy/RewardUtils.h"

class ReputationModel {
public:
    explicit ReputationModel(int mapId);
    void Refresh();                                         // improvements, furniture or the save have changed

    const int MapId;
    int Level = 0, LevelMax = 0;                            // 0 before the first one is reached
    int CurExp = 0, CurNeedExp = 0;                         // on the way to the next one; at the highest CurNeedExp is 0

    // -- Rewards of levels. One after the other is given and shown.
    bool HasReward() const { return firstOwed > 0; }
    int ShowLevel() const { return HasReward() ? firstOwed - 1 : Level; }   // the player sees how the next one is reached
    int ShowCurExp() const;
    int ShowCurNeedExp() const;
    RewardList NextRewards() const;                         // of the level after that
    RewardList TakeReward();                                // books them, and tells what it was

    // -- Coins of its own: so many for each period, which begins with the last payment
    bool Earns() const { return Level > 0; }
    int IdleIncome() const;
    int64_t IdleLeft() const;                               // milliseconds until they are there; 0 and below: they are
    int TakeIncome();                                       // books them; 0 when it is too early
    void EndIdleTime();                                     // they are there at once: the player is about to hear of them

private:
    const ReputationConfig* Row(int level) const;           // null outside the table
    struct StorageCookReputationData& Record() const;
    int AcquirePrestige() const;
    void ShowReward();

    std::vector<ReputationConfig> ConfigList;               // by level, from 1 on
    int firstOwed = 0, queued = 0;                          // levels
};
