// What the player has reached in each restaurant. Times are milliseconds.
#pragma once

#include "game/save/Saved.h"

struct StorageCookLevelResult : StorageBase {
    Saved<bool> Success;
    Saved<int> Score, BonusDiamond;      // not used
    Saved<bool> FragmentCollected;       // not used
    Saved<int64_t> Time;                 // of the last win
    ColumnList Columns() const override;
};

struct StorageCookUpgradeData : StorageBase {
    SavedMap<std::string, int> UpgradeLevels;             // by upgrade item
    SavedMap<std::string, bool> NewUpgradeIntroduce;      // by upgrade item: its introduction was shown
    SavedMap<std::string, int> UpgradingLevels;           // not used
    SavedMap<std::string, int64_t> UpgradingId;           // by upgrade item: when it was ordered; removed on delivery
    SavedMap<std::string, StorageCookLevelResult> LevelResults;   // every level that was won, by its id
    SavedMap<std::string, int> LevelEnterTime;            // by level id: how often it was entered
    Saved<int64_t> FailTime;                              // when a failed level last led to a suggestion to upgrade
    Saved<bool> OpenUpgrade;                              // that suggestion is still to be shown
    Saved<int> FailLevelId, FailCount;                    // the level lost last, and how often in a row; 0 after a win

    // Not used.
    Saved<int> Mapid;
    SavedMap<std::string, int> FoodCount;
    Saved<bool> Usable;
    SavedMap<std::string, bool> FoodGuide;
    ColumnList Columns() const override;
};

struct StorageStageReward : StorageBase {   // not used
    Saved<int> MapId;
    SavedList<bool> GetInfo;
    ColumnList Columns() const override;
};

struct StorageCookUpgrade : StorageBase {
    SavedMap<std::string, StorageCookUpgradeData> MapUpgradeData;   // by map id
    SavedList<int> MapUnlockOrder;                        // the unlocked maps, the newest last
    SavedMap<int, int> VavorevSmile;                      // by map id: smiles earned
    SavedMap<int, StorageStageReward> StorageStage;       // not used
    ColumnList Columns() const override;
};

struct StorageCookReputationData : StorageBase {
    Saved<int> Mapid;
    Saved<int> Level;                                     // the level reached
    Saved<int64_t> StartTime;                             // income has been accumulating since then
    SavedList<int64_t> GetTime;                           // not used: when income was collected, in older games
    SavedMap<int, bool> Reward;                           // by level: its reward can still be claimed
    ColumnList Columns() const override;
};

// Furniture that is unlocked by watching videos.
struct StorageFurniture : StorageBase {
    Saved<int, Save::Now> FurnitureId;
    Saved<int, Save::Now> Advertising;                    // videos watched
    ColumnList Columns() const override;
};

struct StorageFurnitureData : StorageBase {
    SavedList<int, Save::Now> Buys;                       // ids of what the player owns
    SavedList<StorageFurniture, Save::Now> Advertising;
    SavedList<int, Save::Now> UseFurnitures;              // not used
    SavedMap<std::string, int, Save::Now> CategoryFurniture;   // by category: the piece that stands there
    SavedList<int> AddPrestige;                           // pieces whose prestige has been added to the restaurant's
    ColumnList Columns() const override;
};
