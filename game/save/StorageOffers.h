// Sales and offers, adverts and what they pay, the fortune wheel and the pumpkins. Times are milliseconds.
#pragma once

#include "game/save/Saved.h"

struct StorageCookSale : StorageBase {
    Saved<int, Save::Now> BuyCount;
    Saved<int64_t> LastPopTime;              // when it last opened by itself
    Saved<bool> IsIgnoreOpenType;            // its condition was met once, and is not checked again
    ColumnList Columns() const override;
};

struct StorageCookSpecialOfferSale : StorageCookSale {};

struct StorageStoreSaleItem : StorageBase {
    Saved<int> BuyCount;
    Saved<bool> IsClaimCard;                 // its coupon was claimed
    Saved<bool> IsIgnoreOpenType;            // its condition was met once, and is not checked again
    Saved<int> SpinRewardId;                 // the field of the wheel of BuyGetSpin that was drawn; 0: none, or the player has its prize
    Saved<int> SpinReward, SpinRewardCount;  // its prize
    ColumnList Columns() const override;
};

struct StorageStoreSale : StorageBase {
    SavedMap<std::string, StorageStoreSaleItem> BuyInfo;   // by sale
    ColumnList Columns() const override;
};

struct StorageCookPromotion : StorageBase {
    Saved<int> WatchCount;
    Saved<int64_t> LastEnergyWatchTime, LastWatchTime;   // not used
    ColumnList Columns() const override;
};

// The ladder of rewards for watched videos.
struct StorageAdTask : StorageBase {
    Saved<int> TaskUserClass;                // the group of players whose ladder is used; 0 if none was chosen yet
    Saved<int> WatchCnt;
    Saved<int64_t> LastResetTime;
    Saved<int64_t> LastWatchAdTime;
    ColumnList Columns() const override;
};

struct StorageBuffItem : StorageBase {   // not used
    Saved<int> Level;
    SavedList<int> BuffIds;
    ColumnList Columns() const override;
};

struct StorageBuff : StorageBase {
    Saved<int64_t> AllCounts;                // sets of more than two buffs put into use
    Saved<int64_t> ChangeCounts;             // sets drawn again
    SavedList<StorageBuffItem> Items;        // not used
    SavedMap<int, int64_t> MapWeight;        // by buff: how often it was put into use
    ColumnList Columns() const override;
};

// One entry for each of the newest spins, at the same index of the three lists.
struct StorageSpin : StorageBase {
    SavedList<int> Id;                       // the sector, from 0
    SavedList<int64_t> Time;
    Saved<bool> HaveFirst;                   // not used
    SavedList<bool> IsOpenMode;
    ColumnList Columns() const override;
};

struct StoragePumpkinReward : StorageBase {
    Saved<int> RewardId;
    Saved<int> RewardsSerialNumber;          // the spot where it floats
    Saved<int> RewardCountSerial;            // index in the season's lists of rewards and their amounts
    ColumnList Columns() const override;
};

// What floats through the dining hall during a season, for the player to catch. Times are the server's.
struct StoragePumpkin : StorageBase {
    Saved<uint64_t> LastRefreshTime;         // when the next ones come
    SavedList<StoragePumpkinReward> Rewards;
    Saved<int> DiamondPerDay, PumpkinPerDay;
    Saved<uint64_t> RefreshDiamondDay;       // the day that both counters belong to
    ColumnList Columns() const override;
};
