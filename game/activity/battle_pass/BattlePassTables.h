// What the server says about a season of the battle pass: its levels and what they bring, and what is sold.
//
// A reward is the id of a row of the game's rewards. Below 0 it is a chest, and within a chest a surprise: the same id without
// its sign. Of two rewards one is for a man, the other for a woman.
#pragma once

#include "game/config/activity/SentTables.h"

#include <optional>

struct BattlePassConfig {
    int Id = 0;
    std::vector<int> OpenType, OpenTypeParam;                // conditions, each with its value
    int MaxLevel = 1;                                        // the last one with rewards
    std::vector<int> LuckyDaysOpenTime, LuckyDaysTime;       // seconds after the start, and how long
    int LuckyDaysRewardsRate = 1;                            // won levels pay so many times as much
    int GoldenTicketShopItem = 0;
    std::vector<int> GoldenTicketBundle;                     // more energy, guests and seconds
    std::vector<int> GoldenChestID;                          // for coins beyond the last level: the first one, then any of the others
    ColumnList Columns() const;
};

struct BattlePassLevelUpCoinsConfig {                        // holds until the next row's level
    int Level = 0, Coins = 0;
    ColumnList Columns() const;
};

struct BattlePassBundlesConfig {                             // coins for money
    int Id = 0;                                              // 11 to 16: last call, with the ticket; 17 to 21: without
    std::string Name;
    std::vector<int> CoinRange;                              // for who has collected from so many to so many
    int Location = 0;                                        // among those of the window, from 1; 0 is none of them
    int RewardCoins = 0;
    int ShopItemId = 0;
    bool IsGift() const { return Id >= 11; }
    bool IsFor(int coins) const { return CoinRange[0] <= coins && coins <= CoinRange[1]; }   // so many were collected in the season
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
    std::vector<int> Rewards, Weights, Count;                // Count: so many, or from so many to so many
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
    std::vector<int> RefreshRange;                           // from so many to so many
    int PumpkinCeiling = 0, MaxNum = 0;                      // at once, in a day
    std::vector<int> RewardId, RewardNum, RewardWeight;
    int DiamondLimit = 0;                                    // in a day
    ColumnList Columns() const;
};

enum class PassConst {
    LevelCoins = 1,                                          // "+{0}": texts are keys
    PerkEnergy = 6, PerkGuests, PerkTime,
    TipReward = 9, TipLevel, TipLock,
    ChestNeedsTicket = 16, ChestAfterLast, ChestNext, ChestOpen,
    BadgeSeconds = 100,
    BarSeconds = 102, LevelDelay, LockDelay, StarSeconds, StarLingers, RefillDelay,
    ChestAppears = 200, ChestStays, ChestGoes,               // golden chests, shown one after the other
    CoinName = 301, WinCoins, HardWinCoins, GiftDays,        // the first: what a tap on them tells
};

struct BattlePassTables {
    std::vector<BattlePassConfig> activities;                // the first one counts
    std::vector<BattlePassLevelUpCoinsConfig> levelUpCoins;  // both by level
    std::vector<BattlePassRewardsConfig> rewards;
    std::vector<BattlePassBundlesConfig> bundles;
    std::vector<BattlePassLevelRewardsConfig> levelRewards;
    std::vector<BattlePassChestsConfig> chests;
    std::vector<BattlePassRandomConfig> random;
    std::vector<BattlePassConstsConfig> consts;
    std::vector<PumpkinElf> pumpkinElfs;
    void Read(TableReader& file);
    void ReadPromises(TableReader& file);                    // the same, but the shop need not have what the season sells
};

class BattlePassConfigManager : public Manager<BattlePassConfigManager>, public SentTables<BattlePassTables> {
public:
    bool Initialize(const std::string& json) { return Take("the battle pass", json); }

    const BattlePassConfig& activity() const;                // an empty one before the server has told of any
    const PumpkinElf* pumpkinCfg() const { return pumpkinElfs.empty() ? nullptr : &pumpkinElfs.front(); }
    const BattlePassRewardsConfig* RewardsOf(int level) const;
    const BattlePassBundlesConfig* BundleAt(int location, int coins) const;   // coins for money, for who has collected so many
    // When the season has none, `otherwise`; without it the words say which one is missing.
    std::string GetConst(PassConst id, const std::optional<std::string>& otherwise = {}) const;
    float GetNumber(PassConst id) const;                     // 0 then
};
