#include "game/config/GameConfigManager.h"

#include "engine/core/Log.h"
#include "engine/data/Ascii.h"
#include "game/config/Rewards.h"
#include "game/config/TableChecks.h"
#include "game/core/FindRow.h"
#include "game/core/MaskWord.h"
#include "game/core/TextUtils.h"
#include "game/save/StorageCook.h"

void GameTables::Read(TableReader& file) {
    file.FirstRow("global", GlobalConfig);
    if (GlobalConfig.EnergyRefillTime < 1) file.Fail("global has no EnergyRefillTime");
    if (GlobalConfig.GameOutNPC > 100) file.Fail("global has a GameOutNPC above 100");
    const std::vector<int>& wheel = GlobalConfig.FortuneWheelPriceFactor;
    if (!wheel.empty() && (std::ranges::min(wheel) < 0 || std::ranges::max(wheel) == 0)) file.Fail("invalid FortuneWheelPriceFactor");
    if (!wheel.empty() && wheel.size() != 3) file.Ignore("global needs three numbers in FortuneWheelPriceFactor");
    if (GlobalConfig.WinningStreakStartTime.size() != GlobalConfig.WinningStreakLastTime.size())
        file.Ignore("global needs a WinningStreakLastTime for each WinningStreakStartTime");

    file.Table("rewards", RewardsConfigs);
    CheckParts(file, "reward", RewardsConfigs, &RewardsConfig::Id, [](const RewardsConfig& row) { return row.ConvertRewards; });
    file.Table("shop", ShopConfigs);
    file.Index("shop", ShopConfigs, &ShopConfig::Id, ShopConfigsDic);
    file.Table("bundle", BundleConfigs);
    CheckPairs(file, "bundle", BundleConfigs, &BundleConfig::BundleItemList, &BundleConfig::BundleItemCountList);
    file.Table("utilityitemstore", utilityItemStore);
    for (const UtilityItemStore& row : utilityItemStore)
        if (row.price1ID < 1 || row.price1Num < 1 || row.price2Num < 0) file.Fail(fmt::format("utilityitemstore: {} has no price", row.id));
    file.Table("utilityexchange", utilityExchange);
    for (const UtilityExchange& row : utilityExchange) {
        if (row.factor1 <= 0 || row.factor2 < 0 || row.factor3 < row.factor2) file.Fail(fmt::format("utilityexchange: {} has invalid factors", row.exchangeItemID));
        utilityExchangeMap[row.exchangeItemID] = &row;
    }
    std::vector<ClientMailConfig> mails;
    file.Table("clientmail", mails);
    for (ClientMailConfig& row : mails) ClientMailConfigs[row.id] = std::move(row);

    file.Table("specialofferconfig", SpecialOfferConfigs);
    CheckConditions(file, "specialofferconfig", SpecialOfferConfigs);
    CheckPairs(file, "specialofferconfig", SpecialOfferConfigs, &SpecialOfferConfig::RewardItemList, &SpecialOfferConfig::RewardItemCountList);
    file.Table("boostspecialoffer", BoostSpecialOfferConfigs);
    CheckConditions(file, "boostspecialoffer", BoostSpecialOfferConfigs);
    CheckPairs(file, "boostspecialoffer", BoostSpecialOfferConfigs, &BoostSpecialOfferConfig::RewardItemList,
               &BoostSpecialOfferConfig::RewardItemCountList);
    file.Table("newchef", NewRovaConfigs);
    file.Index("newchef", NewRovaConfigs, &NewRovaConfig::ShopItemId, NewRovaConfigsDic);
    file.Table("country", CountryConfigs);
    std::vector<CountryRFMConfig> countries;
    file.Table("countryrfmconfig", countries);
    if (countries.empty()) file.Fail("countryrfmconfig is empty");
    else DefaultRFMConfig = countries.front();
    for (const CountryRFMConfig& row : countries) {
        std::string code = UpperCase(row.CountryCode);
        if (!CountryRfmMap.Find(code)) CountryRfmMap[code] = row;
        if (code == "ALL") DefaultRFMConfig = row;
    }

    file.Table("mapconfig", MapConfigs);
    if (MapConfigs.empty()) file.Fail("mapconfig is empty");
    file.Table("rounds", RoundConfigs);
    RoundRegions.Init(RoundConfigs);
    for (auto [round, range] : RoundRegions.regions)
        if (range.start < 1 || range.end < range.start) file.Fail(fmt::format("rounds: {} has no levels", round));
    file.Table("boosts", BoostConfigs);
    for (const BoostConfig& row : BoostConfigs)
        if (row.BuyCount < 1) file.Fail(fmt::format("boosts: {} has no BuyCount", row.Id));
    file.Table("customer", CustomerTypeConfigs);
    file.Table("comboconfig", ComboConfigs);
    file.Table("goaldata", GoaldataConfigs);
    file.Table("npcattrconfig", npcAttrCfgs);
    for (NPCAttrConfig& row : npcAttrCfgs)
        if (!row.NPCTalk.empty())
            for (std::string_view line : Split(row.NPCTalk, '&')) row.talks.emplace_back(line);
    file.Table("protagonisttalkconfig", MasterRoleTalkConfigs);

    file.Table("task", TaskConfigs);
    file.Table("frenzypoint", FrenzyPointConfigs);
    file.Table("taskbonus", TaskBonusConfigs);
    file.Table("achievement", AchievementConfigs);
    for (const AchievementConfig& row : AchievementConfigs) {
        size_t steps = std::min({row.DescArg1.size(), row.DisplayNum.size(), row.DiamondSteps.size()});
        if (row.DescType < 0 || row.DescType == 2 || row.DescType > 3) file.Ignore(fmt::format("achievement: {} needs a DescType of 0, 1 or 3", row.Id));
        if (steps < static_cast<size_t>(std::max(row.DescType, 1)))
            file.Ignore(fmt::format("achievement: {} needs DescArg1, DisplayNum and DiamondSteps for each star", row.Id));
    }
    file.Table("dailybonus", DailyBonusConfigs);
    for (const DailyBonusConfig& row : DailyBonusConfigs)
        if (row.Type < BonusType::Diamond || row.Type > BonusType::InfinityEnergy)
            file.Ignore(fmt::format("dailybonus: {} has an unknown Type", row.Id));
    file.Table("hourlybonus", HourlyBonusConfigs);
    file.Table("returnbonus", ReturnBonusConfigs);
    file.Table("fortunewheel", FortuneWheelConfigs);
    for (const FortuneWheelConfig& row : FortuneWheelConfigs)
        if (!row.IsJackpot && std::max({row.Reward2ID, row.Reward3ID, row.Reward4ID, row.Reward5ID}) > 0)
            file.Ignore(fmt::format("fortunewheel: {} has several rewards, but only the jackpot pays more than the first", row.Id));
    file.Table("fortunewheelweight", FortuneWheelWeightConfigs);
    for (FortuneWheelWeightConfig& row : FortuneWheelWeightConfigs) row.SetWeight();
    file.Table("winningstreak", WinStreakNewConfigs);
    for (WinStreakNewConfig& row : WinStreakNewConfigs) {
        row.Init();
        for (const WinStreakNewConfig::Item& box : row.Items)
            if (box.RewardID.size() != box.RewardCount.size()) file.Ignore(fmt::format("winningstreak: {} needs an amount for each reward", row.Id));
    }
    std::vector<NotificationConfig> notifications;
    file.TableIfAny("pushnotification", notifications);
    file.Unique("pushnotification", notifications, &NotificationConfig::Id);
    for (NotificationConfig& row : notifications) NotificationConfigs[row.Id] = std::move(row);

    file.Table("tutorial", TutorialConfigs);

    file.TableIfAny("recommendedlevel", RecommendedLevelConfigs);
    file.TableIfAny("bonuslimit", BonusLimitConfigs);
    file.TableIfAny("help", HelpConfigs);
}

GameConfigManager::GameConfigManager() = default;
GameConfigManager::~GameConfigManager() = default;

void GameConfigManager::InitConfigs() {
    GameConfigManager& self = Manager::Instance();
    OrderedMap<int, NotificationConfig> notifications = self.NotificationConfigs;
    if (!Load("Configs/CommonConfig/game", "game")) return;
    if (self.NotificationConfigs.Empty()) self.NotificationConfigs = std::move(notifications);   // new tables may leave them out
    AssetRef words = Assets::Instance().Find("Configs/CommonConfig/blacklistword", AssetKind::Text);
    if (words) MaskWord::Instance().SetWords(words->First());
    else Log::Error("Configs/CommonConfig/blacklistword is missing: no words are banned");
}

const ShopConfig* GameConfigManager::GetShopConfig(int id) const {
    const ShopConfig* found = ShopConfigsDic.Get(id);
    if (!found) Log::Error("There is no product {}", id);
    return found;
}

const ShopConfig* GameConfigManager::GetRemoveAdConfig() const { return ShopConfigsDic.Get(99); }

// Each row lies at the index of its Id, so unused ids have empty rows: these count as none.
static const RewardsConfig* NullIfEmpty(const RewardsConfig* row) { return row && row->Type != RewardType{} ? row : nullptr; }

const RewardsConfig* GameConfigManager::GetReward(int id) const {
    if (id == 200) id = CommonUtils::GetMaxWorldCoin();
    return NullIfEmpty(FindRow(RewardsConfigs, id, &RewardsConfig::Id));
}

const RewardsConfig* GameConfigManager::GetRewardByName(std::string name) const {
    if (name == "coin") name = CommonUtils::GetMaxWorldCoinName();
    return NullIfEmpty(FindRow(RewardsConfigs, name, &RewardsConfig::Name));
}

const MapConfig* GameConfigManager::GetMapconfig(int mapid) const { return FindRow(MapConfigs, mapid, &MapConfig::Id); }

const UtilityItemStore* GameConfigManager::GetUtilityItem(int store_id) const { return FindRow(utilityItemStore, store_id, &UtilityItemStore::id); }

int GameConfigManager::GetUtilityIdbyRewardId(int rewardid) const {
    const UtilityItemStore* row = FindRow(utilityItemStore, rewardid, &UtilityItemStore::purchaseID);
    return row ? row->id : 0;
}

const UtilityExchange* GameConfigManager::GetUtilityExchange(int exchange_id) const { return utilityExchangeMap.Get(exchange_id); }

const GoaldataConfig* GameConfigManager::GetGoaldataConfig(GoalKind kind, int id) const {
    return FindRow(GoaldataConfigs, [&](const GoaldataConfig& row) { return row.GoalType == kind && row.GoalID == id; });
}

OrderedMap<std::string, const NPCAttrConfig*> GameConfigManager::GetNPCAttrConfigs(int worldId, int mapId) const {
    OrderedMap<std::string, const NPCAttrConfig*> people;
    for (const NPCAttrConfig& row : npcAttrCfgs) {
        if (row.worldId != worldId || row.mapId != mapId) continue;
        if (people.Find(row.NPCName)) Log::Error("npc name dunp, world id:{}, map_id:{}", worldId, mapId);
        else people[row.NPCName] = &row;
    }
    return people;
}

std::string GameConfigManager::ConfigScheme() { return PlayerSave().ConfigScheme; }

void GameConfigManager::SetConfigScheme(std::string_view value) {
    PlayerSave().ConfigScheme = LowerCase(value);
}
