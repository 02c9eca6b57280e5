/*
 * Names the stored members of the challenge records, which the code for all records then reads,
 * writes and clears.
 */
#include "game/save/StorageChallenges.h"

// StoredAs gives a key that differs from the member's name, here
// "unlimitEnergyEndUTCTimeInSeconds" once the first letter is lowered. With another key, the value
// in an existing save would go to UnknownMembers and the member would stay 0.
COLUMNS(StorageCookNoDieChallengeActivity, LevelResult, RewardResult, LastDisplayEntryWindowTime, Energy,
        StoredAs(UnlimitedEnergyEndUTCTimeInSeconds, "UnlimitEnergyEndUTCTimeInSeconds"), LastAddEnergyTime)
COLUMNS(StorageCookEndlessDailyReward, DailyRewardClaim)
COLUMNS(StorageCookEndlessActivity, RewardClaimDetail, MaxScoreDetail, LastEnterTime, FreeGameCount, LastAddFreeTimestamp,
        LastOldManTimestamp, OldManCount, IsGetFinalReward, RankDataCache, IsPlaying, PaidDiamonds)
COLUMNS(StorageCookWinStreakActivity, WinLevelContinuousAmount)
COLUMNS(StorageCookWinStreakNew, Id, State, WinCount, Level, Duration, IsFirst, IsOpenResult, IsOpenStart, KnowTime, ContinuWin,
        ContinuWin1, AllPoint, IsSenBI)
COLUMNS(StorageCookCollectionRankActivityRobot, UserId, BehaviorId, LastAddScoreTimeStamp, AddScoreOneDay, Score)
COLUMNS(StorageCookCollectionRankActivity, StoredAs(ClaimedStage, "ClamedStage"), CollectionNumber, TaskCollectionNumber,
        StoredAs(ClaimRankReward, "ClameRankReward"), Robots, ShowedEndTip)
