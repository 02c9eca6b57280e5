// What the player has reached in the events of the seasons.
#pragma once

#include "game/save/Saved.h"

struct StorageCookHalloweenCandyActivity : StorageBase {
    SavedMap<std::string, bool> ClaimedStage;   // by stage id; 0 stands for the last gift
    Saved<bool> ClaimedFinalReward;
    Saved<bool> OpenedWindow;                   // the player has been in the event's street
    Saved<int> CandyCount;
    ColumnList Columns() const override;
};

struct StorageCookThanksgivingActivity : StorageBase {
    SavedMap<int, bool> ClaimedStage;           // by stage id
    Saved<bool> ClaimedFinalReward;
    Saved<bool> OpenedWindow;                   // as above
    Saved<int> Leaves;                          // the event's money
    ColumnList Columns() const override;
};

struct StorageCookXmasActivityDecorations : StorageBase {
    Saved<bool> UnLocked;
    ColumnList Columns() const override;
};

// The snow phase and the bell phase.
struct StorageCookXmasActivity : StorageBase {
    SavedMap<int, bool> ClaimedStage;           // of the snow phase, by stage id
    Saved<bool> ClaimedFinalReward;
    Saved<bool> OpenedWindow;                   // as above, or the lobby's button was shown
    Saved<int> Snow, Bell;                      // the money of each phase
    SavedMap<std::string, bool> LevelResult;    // by level id: passed
    SavedMap<std::string, bool> RewardResult;   // not used
    SavedMap<int, StorageCookXmasActivityDecorations> Decorations;
    SavedMap<int, bool> ClaimedBellStage;
    Saved<bool> ClaimedBellFinalReward;
    Saved<bool> FinalBuildingAnimationPlayed;
    SavedMap<int, int> LevelEnterCount;         // by level id
    ColumnList Columns() const override;
};

struct StorageCookEaster2020Activity : StorageBase {
    SavedMap<int, bool> ClaimedStage;           // by stage id
    Saved<bool> ClaimedFinalReward;
    Saved<bool> OpenedWindow;                   // as above
    Saved<int> FinishLevelPassBound;            // level-pass bonuses claimed
    Saved<int> Bell;                            // egg tokens, the event's money
    SavedMap<std::string, bool> LevelResult;    // by level id: passed
    SavedMap<int, int> LevelEnterCount;         // by level id
    Saved<bool, Save::Now> GoldenCouponState;   // bought
    SavedMap<int, bool> GoldenCouponClaimReward;   // by card id
    SavedMap<int, int> GoldenCouponReward, GoldenCouponCount;   // by card id: what the coupon adds, and how much; 0 once settled
    SavedMap<int, int> EggPresents;             // by reward id: the amount in eggs that are ready but not opened
    SavedMap<int, bool> EggPhotos;              // by card id: such an egg holds this photo

    // Taken over from the Christmas event and not used.
    SavedMap<std::string, bool> RewardResult;
    SavedMap<int, StorageCookXmasActivityDecorations> Decorations;
    SavedMap<int, bool> ClaimedBellStage;
    Saved<bool> ClaimedBellFinalReward, FinalBuildingAnimationPlayed;
    ColumnList Columns() const override;
};
