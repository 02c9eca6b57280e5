// The reputation of one restaurant: a level that depends on its upgrades and furniture, the rewards for each level, and the coins that the
// restaurant earns by itself.
#pragma once

#include "game/config/MapTables.h"
#include "game/economy/RewardUtils.h"

class ReputationModel {
public:
    explicit ReputationModel(int mapId);
    void Refresh();                                         // called when upgrades, furniture or the save have changed

    const int MapId;
    int Level = 0, LevelMax = 0;                            // 0 before the first one is reached
    int CurExp = 0, CurNeedExp = 0;                         // progress to the next level; CurNeedExp is 0 at the highest

    // -- Rewards for levels, given and shown one after the other
    bool HasReward() const { return firstOwed > 0; }
    int ShowLevel() const { return HasReward() ? firstOwed - 1 : Level; }   // with a reward to come, the level before it
    int ShowCurExp() const;
    int ShowCurNeedExp() const;
    RewardList NextRewards() const;                         // of the level after ShowLevel()
    RewardList TakeReward();                                // gives the rewards, and returns them

    // -- Coins that it earns by itself: a fixed number in each period, which begins when the last ones were collected
    bool Earns() const { return Level > 0; }
    int IdleIncome() const;
    int64_t IdleLeft() const;                               // milliseconds until they can be collected; 0 or less if they can
    int TakeIncome();                                       // collects them; returns 0 if it is too early
    void EndIdleTime();                                     // ends the period, since the player is about to learn about these coins

private:
    const ReputationConfig* Row(int level) const;           // null outside the table
    struct StorageCookReputationData& Record() const;
    int AcquirePrestige() const;
    void ShowReward();

    std::vector<ReputationConfig> configList;               // by level, from 1 on
    int firstOwed = 0, queued = 0;                          // lowest level with a reward to come; the one last announced
    int seenExp = 0;                                        // progress before a reward was to come
};
