#include "game/activity/battle_pass/BattlePassTables.h"

#include "game/config/GameConfigManager.h"
#include "game/config/TableChecks.h"
#include "game/core/FindRow.h"
#include "game/core/TextUtils.h"

#include <set>

COLUMNS(BattlePassConfig, Id, OpenType, OpenTypeParam, MaxLevel, LuckyDaysOpenTime, LuckyDaysTime, LuckyDaysRewardsRate, GoldenTicketShopItem,
        GoldenTicketBundle, GoldenChestID)
COLUMNS(BattlePassLevelUpCoinsConfig, Level, Coins)
COLUMNS(BattlePassBundlesConfig, Id, Name, CoinRange, Location, RewardCoins, ShopItemId)
COLUMNS(BattlePassLevelRewardsConfig, Type, TypeParam, FirstWinReward, WinReward)
COLUMNS(BattlePassRewardsConfig, Level, FreeReward, FreeRewardCount, GoldenReward, GoldenRewardCount)
COLUMNS(BattlePassChestsConfig, Id, Rewards, RewardCount, Atlas, Icon, Type)
COLUMNS(BattlePassRandomConfig, Id, Rewards, Weights, Count)
COLUMNS(BattlePassConstsConfig, Id, Value)
COLUMNS(PumpkinElf, Id, TimeInterval, RefreshRange, PumpkinCeiling, MaxNum, RewardId, RewardNum, RewardWeight, DiamondLimit)

// ---- Refuses a season that couldn't pay what it promises

// Rewards are ids of the game's rewards or, below 0 and without the sign, of `boxes`.
template <class Box>
static void CheckRewards(TableReader& file, const std::string& where, const std::vector<int>& rewards, const std::vector<Box>& boxes) {
    if (rewards.empty()) file.Fail(where + " has no rewards");
    for (int id : rewards)
        if (id < 0 ? !FindRow(boxes, -int64_t{id}, &Box::Id) : !GameConfigManager::Instance().GetReward(id))
            file.Fail(fmt::format("{} has the unknown reward {}", where, id));
}

static void CheckTrack(TableReader& file, const BattlePassTables& season) {
    int last = season.activities.front().MaxLevel;
    if (last < 1 || last > 500) return file.Fail("MaxLevel must be from 1 to 500");
    for (int level = 0; level <= last; ++level) {
        std::string where = fmt::format("level {}", level);
        const BattlePassRewardsConfig* row = FindRow(season.rewards, level, &BattlePassRewardsConfig::Level);
        if (!row) return file.Fail(where + " has no rewards");
        CheckRewards(file, where, row->FreeReward, season.chests);
        CheckRewards(file, where, row->GoldenReward, season.chests);
    }
    const auto& costs = season.levelUpCoins;
    if (costs.empty() || costs.front().Level > 1 || FindRow(costs, [](const BattlePassLevelUpCoinsConfig& row) { return row.Coins < 1; }))
        file.Fail("levelupcoins must begin with level 1, and have Coins above 0");
}

static void CheckBundles(TableReader& file, const BattlePassTables& season) {
    const GameConfigManager& shop = GameConfigManager::Instance();
    if (!shop.GetShopConfig(season.activities.front().GoldenTicketShopItem)) file.Fail("unknown shop item in GoldenTicketShopItem");
    std::set<std::pair<int, std::vector<int>>> sold;         // no two alike, so that an order shows what it brings
    for (const BattlePassBundlesConfig& bundle : season.bundles)
        if (!shop.GetShopConfig(bundle.ShopItemId) || bundle.RewardCoins < 1 || bundle.CoinRange.size() != 2 ||
            !sold.emplace(bundle.ShopItemId, bundle.CoinRange).second)
            file.Fail(fmt::format("bundle {} has an invalid or repeated ShopItemId, RewardCoins or CoinRange", bundle.Id));
}

static void CheckPumpkins(TableReader& file, const BattlePassTables& season) {
    for (const PumpkinElf& row : season.pumpkinElfs)
        if (row.TimeInterval < 1 || row.RefreshRange.size() != 2 || row.RewardId.empty() || row.RewardNum.size() != row.RewardId.size() ||
            row.RewardWeight.size() != row.RewardId.size())
            file.Fail(fmt::format("pumpkinelf {} needs TimeInterval, RefreshRange, and RewardNum and RewardWeight per RewardId", row.Id));
}

void BattlePassTables::Read(TableReader& file) {
    ReadWithoutShop(file);
    if (!activities.empty()) CheckBundles(file, *this);
}

void BattlePassTables::ReadWithoutShop(TableReader& file) {
    file.Table("activityconfig", activities);
    CheckConditions(file, "activityconfig", activities);
    CheckPairs(file, "activityconfig", activities, &BattlePassConfig::LuckyDaysOpenTime, &BattlePassConfig::LuckyDaysTime);
    file.Table("levelupcoins", levelUpCoins);
    file.Table("rewards", rewards);
    file.TableIfAny("bundles", bundles);
    file.TableIfAny("levelrewards", levelRewards);
    file.TableIfAny("chests", chests);
    file.TableIfAny("random", random);
    file.TableIfAny("consts", consts);
    file.TableIfAny("pumpkinelf", pumpkinElfs);
    std::ranges::stable_sort(levelUpCoins, {}, &BattlePassLevelUpCoinsConfig::Level);
    std::ranges::stable_sort(rewards, {}, &BattlePassRewardsConfig::Level);
    if (activities.empty()) return file.Fail("activityconfig is empty");
    CheckTrack(file, *this);
    for (const BattlePassChestsConfig& chest : chests) CheckRewards(file, fmt::format("chest {}", chest.Id), chest.Rewards, random);
    for (const BattlePassRandomConfig& group : random)
        if (group.Rewards.empty() || group.Rewards.size() != group.Weights.size() || std::ranges::min(group.Weights) < 0)
            file.Fail(fmt::format("random {} needs a weight for each reward", group.Id));
    CheckPumpkins(file, *this);
}

// ---- Finding

const BattlePassConfig& BattlePassConfigManager::activity() const {
    static const BattlePassConfig none;
    return activities.empty() ? none : activities.front();
}

const BattlePassRewardsConfig* BattlePassConfigManager::RewardsOf(int level) const {
    return FindRow(rewards, level, &BattlePassRewardsConfig::Level);
}

const BattlePassBundlesConfig* BattlePassConfigManager::BundleAt(int location, int coins) const {
    return FindRow(bundles, [=](const BattlePassBundlesConfig& row) { return row.Location == location && row.IsFor(coins); });
}

std::string BattlePassConfigManager::GetConst(PassConst id, const std::optional<std::string>& fallback) const {
    const BattlePassConstsConfig* row = FindRow(consts, static_cast<int>(id), &BattlePassConstsConfig::Id);
    return row ? row->Value : fallback.value_or(fmt::format("UNKNOW_CONST_{}", static_cast<int>(id)));
}

float BattlePassConfigManager::GetNumber(PassConst id) const { return ParseNumber<float>(GetConst(id, "")).value_or(0); }
