#include "game/save/StorageSeasons.h"

COLUMNS(StorageCookHalloweenCandyActivity, ClaimedStage, ClaimedFinalReward, OpenedWindow, CandyCount)
COLUMNS(StorageCookThanksgivingActivity, ClaimedStage, ClaimedFinalReward, OpenedWindow, Leaves)
COLUMNS(StorageCookXmasActivityDecorations, UnLocked)
COLUMNS(StorageCookXmasActivity, ClaimedStage, ClaimedFinalReward, OpenedWindow, Snow, Bell, LevelResult, RewardResult,
        Decorations, ClaimedBellStage, ClaimedBellFinalReward, FinalBuildingAnimationPlayed, LevelEnterCount)
COLUMNS(StorageCookEaster2020Activity, ClaimedStage, ClaimedFinalReward, OpenedWindow, FinishLevelPassBound, Bell, LevelResult,
        RewardResult, Decorations, ClaimedBellStage, ClaimedBellFinalReward, FinalBuildingAnimationPlayed, LevelEnterCount,
        GoldenCouponState, GoldenCouponClaimReward, GoldenCouponReward, GoldenCouponCount, EggPresents, EggPhotos)
