// What the player has reached in the challenge modes. Times are milliseconds.
#pragma once

#include "game/save/Saved.h"

struct StorageCookNoDieChallengeActivity : StorageBase {
    SavedMap<std::string, bool> LevelResult;     // by level id: passed
    SavedMap<std::string, bool> RewardResult;    // by "milestone1Reward" and so on: claimed
    Saved<int64_t> LastDisplayEntryWindowTime;   // when it was last announced to the player
    Saved<int, Save::Now> Energy;                // separate from the player's ordinary energy
    Saved<int64_t> UnlimitedEnergyEndUTCTimeInSeconds;
    Saved<int64_t> LastAddEnergyTime;            // when the current refill started
    ColumnList Columns() const override;
};

struct StorageCookEndlessDailyReward : StorageBase {
    SavedMap<std::string, bool> DailyRewardClaim;   // by "dailyReward1" and so on: claimed
    ColumnList Columns() const override;
};

// Days are counted from 0, the first day of the activity.
struct StorageCookEndlessActivity : StorageBase {
    SavedMap<std::string, StorageCookEndlessDailyReward> RewardClaimDetail;   // by day
    SavedMap<std::string, int> MaxScoreDetail;                                // by day
    Saved<int64_t> LastEnterTime;           // not used
    Saved<int> FreeGameCount;               // free games left
    Saved<int64_t> LastAddFreeTimestamp;    // when the current refill started
    Saved<int64_t> LastOldManTimestamp;     // when the old man last talked
    Saved<int> OldManCount;                 // how often the old man has talked
    Saved<bool> IsGetFinalReward;
    Saved<int> RankDataCache;               // 9999 if the server has none for the player
    Saved<bool> IsPlaying;                  // a game has begun, free or paid for, and has not ended
    Saved<int> PaidDiamonds;                // the price of that game; 0 if it was a free one
    ColumnList Columns() const override;
};

struct StorageCookWinStreakActivity : StorageBase {
    Saved<uint32_t> WinLevelContinuousAmount;
    ColumnList Columns() const override;
};

// One period of the win-streak event.
struct StorageCookWinStreakNew : StorageBase {
    Saved<std::string> Id;          // the server's time at which it began; also its key
    Saved<int> State;               // 0 until it is completed, then 3
    Saved<int> WinCount;            // wins in a row; from 0 again at level 3
    Saved<int> Level;               // 0 to 6
    Saved<int64_t> Duration;
    Saved<bool> IsFirst;
    Saved<bool> IsOpenResult;       // the result window was shown
    Saved<bool> IsOpenStart;        // the start window was shown
    Saved<int64_t> KnowTime;        // the server's time when the player first saw the event
    Saved<int> ContinuWin;          // the best run of wins
    Saved<int> ContinuWin1;         // the current one
    Saved<int> AllPoint;
    Saved<bool> IsSenBI;            // its summary was sent to analytics
    ColumnList Columns() const override;
};

struct StorageCookCollectionRankActivityRobot : StorageBase {
    Saved<int> UserId;
    Saved<int> BehaviorId;
    Saved<uint64_t> LastAddScoreTimeStamp;   // the server's time up to which the score has been counted
    Saved<int> AddScoreOneDay;
    Saved<int> Score;
    ColumnList Columns() const override;
};

// The race for smiles. Robots are the player's made-up rivals.
struct StorageCookCollectionRankActivity : StorageBase {
    Saved<int> ClaimedStage;             // boxes that were opened
    Saved<int> CollectionNumber;         // smiles collected in all
    Saved<int> TaskCollectionNumber;     // smiles towards the next box
    Saved<bool> ClaimRankReward;
    SavedMap<std::string, StorageCookCollectionRankActivityRobot> Robots;   // by user id
    Saved<bool> ShowedEndTip;
    ColumnList Columns() const override;
};
