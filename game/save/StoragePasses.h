// The battle pass, and the activities that sell or pay out. Times are milliseconds, the server's unless noted.
#pragma once

#include "game/save/Saved.h"

struct StorageCookBattlePassActivity : StorageBase {
    Saved<int> Level;                            // from 1
    Saved<int> Coins;                            // points towards the next level
    Saved<int> TotalCoins;
    Saved<int, Save::Now> GoldenTicketState;     // 0, or the level reached with the ticket + 1
    SavedList<int> ClaimedRewards;               // levels, on the free track
    SavedList<int> ClaimedGoldenRewards;
    Saved<int> NextGoldenChest;                  // id; 0 until one was chosen
    SavedList<int> Guides;                       // not used
    SavedList<int> Levels;                       // levels of the game for which points were received
    Saved<int> Valid;                            // 0: not joined; 1: joined; 2: over, and everything owed was paid
    Saved<bool> IsOpenedLoginUI, IsOpenedMainUI, IsOpenedVIPBuyUI, IsOpenedLevelBuyUI;
    Saved<bool> IsBoughtVIP, IsBoughtLevel;
    ColumnList Columns() const override;
};

struct StorageCookThanksGivingPackBuyInfo : StorageBase {
    SavedMap<int, int> BuyCounts;                // by shop item
    ColumnList Columns() const override;
};

struct StorageCookThanksGivingPackActivity : StorageBase {
    SavedMap<int, StorageCookThanksGivingPackBuyInfo> BuyInfos;   // by day of the activity
    ColumnList Columns() const override;
};

// Daily rewards that must be bought first.
struct StorageCookThanksGivingFundActivity : StorageBase {
    Saved<bool> IsBuy;
    SavedList<int> ReceiveList;                  // days signed in, from 0 to 6
    Saved<int64_t> BuyTime, OpenTime;
    ColumnList Columns() const override;
};

struct StorageCookBlackFridayActivity : StorageBase {
    SavedList<int> BuyList;                      // ids of what was bought
    Saved<int64_t> ReaStartTime;                 // the sale runs for a day from here
    ColumnList Columns() const override;
};

// One bank of the piggy bank activity.
struct StorageCookPiggyBankOneData : StorageBase {
    Saved<bool> ClaimRewardData;                 // it was broken open, and the next bank takes its place
    Saved<int> DiamondData;
    Saved<int> LastDiamondData;                  // what the lobby's button showed last
    Saved<bool> OldManOpenState;                 // the starting amount has been put in
    Saved<int64_t> EndTimestamp;
    Saved<bool> CallOldMan;                      // not used
    ColumnList Columns() const override;
};

struct StorageCookPiggyBankActivity : StorageBase {
    Saved<std::string> NowDataId;                // the current bank
    Saved<bool> IsOpenFirstOldMan;               // not used
    SavedMap<std::string, bool> OpenState;       // by bank: its conditions were met when the player first saw the activity
    SavedMap<std::string, StorageCookPiggyBankOneData> AllPiggyBankData;   // by bank
    Saved<bool> IsFinishAll;
    ColumnList Columns() const override;
};
