// What the server says about a season of the battle pass: its levels and what they bring, and what is sold.
//
// A reward is the id of a row of the game's rewards. Below 0 it is a chest, or within a chest a surprise, whose id is the same without
// the sign. Of two rewards, the first is for men, the second for women.
#pragma once

#include "game/config/activity/ServerTables.h"

#include <optional>

struct BattlePassConfig {
    int Id = 0;
    std::vector<int> OpenType, OpenTypeParam;                // conditions, each with its value
    int MaxLevel = 1;                                        // the last one with rewards
    std::vector<int> LuckyDaysOpenTime, LuckyDaysTime;       // seconds after the start, and how long
    int LuckyDaysRewardsRate = 1;                            // factor for what won levels pay
    int GoldenTicketShopItem = 0;
    std::vector<int> GoldenTicketBundle;                     // what the ticket adds: maximum energy, guests, seconds
    std::vector<int> GoldenChestID;                          // for coins beyond the last level: the first one, then see DrawNextChest
    ColumnList Columns() const;
};

struct BattlePassLevelUpCoinsConfig {                        // coins for a level, up to the next row's Level
    int Level = 0, Coins = 0;
    ColumnList Columns() const;
};

struct BattlePassBundlesConfig {                             // coins for money
    int Id = 0;                                              // 11 to 16: last call, with the ticket; 17 to 21: without
    std::string Name;
    std::vector<int> CoinRange;                              // for players who have collected from the first to the second number
    int Location = 0;                                        // place in the window, from 1; 0: not there
    int RewardCoins = 0;
    int ShopItemId = 0;
    bool IsGift() const { return Id >= 11; }
    bool IsFor(int coins) const { return CoinRange[0] <= coins && coins <= CoinRange[1]; }   // `coins`: collected in the season
    ColumnList Columns() const;
};

struct BattlePassLevelRewardsConfig {                        // what certain levels of the game pay
    int Type = 0;                                            // 1: those of TypeParam; 0: all others
    std::vector<int> TypeParam;
    int FirstWinReward = 0, WinReward = 0;
    ColumnList Columns() const;
};

struct BattlePassRewardsConfig {                             // to be claimed once the player's level is higher
    int Level = 0;
    std::vector<int> FreeReward, GoldenReward;
    int FreeRewardCount = 0, GoldenRewardCount = 0;
    ColumnList Columns() const;
};

struct BattlePassChestsConfig {
    int Id = 0;
    std::vector<int> Rewards, RewardCount;
    std::string Atlas, Icon;
    int Type = 0;                                            // not used
    ColumnList Columns() const;
};

struct BattlePassRandomConfig {                              // a surprise: one of these
    int Id = 0;
    std::vector<int> Rewards, Weights, Count;                // Count: a fixed number, or the least and the most
    ColumnList Columns() const;
};

struct BattlePassConstsConfig {                              // see PassConst
    int Id = 0;
    std::string Value;
    ColumnList Columns() const;
};

struct PumpkinElf {                                          // what floats through the dining hall
    int Id = 0;
    int TimeInterval = 0;                                    // seconds until the next ones come
    std::vector<int> RefreshRange;                           // how many come: the least and the most
    int PumpkinCeiling = 0, MaxNum = 0;                      // the most at once, and in a day
    std::vector<int> RewardId, RewardNum, RewardWeight;
    int DiamondLimit = 0;                                    // in a day
    ColumnList Columns() const;
};

enum class PassConst {
    LevelCoins = 1,                                          // the key of "+{0}"; all texts here are keys
    PerkEnergy = 6, PerkGuests, PerkTime,
    TipReward = 9, TipLevel, TipLock,
    ChestNeedsTicket = 16, ChestAfterLast, ChestNext, ChestOpen,
    BadgeSeconds = 100,
    BarSeconds = 102, LevelDelay, LockDelay, StarSeconds, StarLingers, RefillDelay,
    ChestAppears = 200, ChestStays, ChestGoes,               // golden chests, shown one after the other
    CoinName = 301, WinCoins, HardWinCoins, GiftDays,        // CoinName: shown at a tap on the coins
};

struct BattlePassTables {
    std::vector<BattlePassConfig> activities;                // the first one counts
    std::vector<BattlePassLevelUpCoinsConfig> levelUpCoins;  // this and the next are sorted by level
    std::vector<BattlePassRewardsConfig> rewards;
    std::vector<BattlePassBundlesConfig> bundles;
    std::vector<BattlePassLevelRewardsConfig> levelRewards;
    std::vector<BattlePassChestsConfig> chests;
    std::vector<BattlePassRandomConfig> random;
    std::vector<BattlePassConstsConfig> consts;
    std::vector<PumpkinElf> pumpkinElfs;
    void Read(TableReader& file);
    void ReadWithoutShop(TableReader& file);                 // the same, but the shop need not have what the season sells
};

class BattlePassConfigManager : public Manager<BattlePassConfigManager>, public ServerTables<BattlePassTables> {
public:
    bool Initialize(const std::string& json) { return ReplaceTables("the battle pass", json); }

    const BattlePassConfig& activity() const;                // empty until the server has announced one
    const PumpkinElf* pumpkinCfg() const { return pumpkinElfs.empty() ? nullptr : &pumpkinElfs.front(); }
    const BattlePassRewardsConfig* RewardsOf(int level) const;
    const BattlePassBundlesConfig* BundleAt(int location, int coins) const;   // for players who have collected `coins`
    // Returns `fallback` if the season has none; without it, a text that says which one is missing.
    std::string GetConst(PassConst id, const std::optional<std::string>& fallback = {}) const;
    float GetNumber(PassConst id) const;                     // 0 if there is none
};
