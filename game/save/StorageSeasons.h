// What the player has reached in the events of the seasons.
#pragma once

#include "game/save/Saved.h"

struct StorageCookHalloweenCandyActivity : StorageBase {
    SavedMap<std::string, bool> ClaimedStage;   // by stage id; 0: the last gift is paid
    Saved<bool> ClaimedFinalReward;
    Saved<bool> OpenedWindow;                   // he has been in its street
    Saved<int> CandyCount;
    ColumnList Columns() const override;
};

struct StorageCookThanksgivingActivity : StorageBase {
    SavedMap<int, bool> ClaimedStage;           // by stage id
    Saved<bool> ClaimedFinalReward;
    Saved<bool> OpenedWindow;                   // likewise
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
    Saved<bool> OpenedWindow;                   // likewise, or the lobby's button was shown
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
    SavedMap<int, int> GoldenCouponReward, GoldenCouponCount;   // by card id: what it brings with the coupon; 0 when that is settled
    SavedMap<int, int> EggPresents;             // by reward id: what lies in the eggs that are ready and not opened yet
    SavedMap<int, bool> EggPhotos;              // by card id: likewise

    // Taken over from the Christmas event and not used.
    SavedMap<std::string, bool> RewardResult;
    SavedMap<int, StorageCookXmasActivityDecorations> Decorations;
    SavedMap<int, bool> ClaimedBellStage;
    Saved<bool> ClaimedBellFinalReward, FinalBuildingAnimationPlayed;
    ColumnList Columns() const override;
};
