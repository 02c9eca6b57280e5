#include "game/config/GameConfigManager.h"

#include "engine/core/Ascii.h"
#include "engine/core/Log.h"
#include "game/config/Rewards.h"
#include "game/core/FindRow.h"
#include "game/core/MaskWord.h"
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

    ItemTables::Read(file);
    OfferTables::Read(file);
    LevelTables::Read(file);
    BonusTables::Read(file);
    GuideTables::Read(file);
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
