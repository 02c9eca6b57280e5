/*
 * Answers what a level wants to know about the player, from the level's own data, the config
 * tables and the save. GetAreaLevel folds the lock rules of an area into one number, boost
 * questions go to StoreUIModel, and guides and tries are kept in the save under their ids as text.
 * Tries are stored per map, so a level id is first turned into its map id, and a map without an
 * entry counts as 0.
 */
#include "game/level/kitchen/GameHelper.h"

#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/FindRow.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/save/StorageCook.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

// ---- Upgrades

int GameHelper::GetAreaLevel(const LevelCollection& level, int areaId) {
    const MapConfigSet& tables = *level.MapConfigSet;
    auto open = [&](int food) { return FoodHelper::CheckFoodUnlock(level, food); };
    const CookRegionConfig* cook = FindRow(tables.CookRegionConfigs, areaId, &CookRegionConfig::AreaId);
    // A stove stays locked until at least one of its ingredients is unlocked, and so does one that
    // lists none.
    if (cook && !std::ranges::any_of(cook->IngredientsList, open)) return -1;
    const FoodRegionConfig* source = FindRow(tables.FoodRegionConfigs, areaId, &FoodRegionConfig::AreaId);
    if (source && !open(source->SupplyMaterial)) return -1;

    auto found = level.AreaLevels.find(areaId);
    int upgrade = found == level.AreaLevels.end() ? 0 : found->second;
    const UnlockRegionConfig* rule = tables.GetUnlockRegionConfigByAreaId(areaId);
    if (!rule) return upgrade;
    // The upgrade must reach the rule's Level, so with Level 1 an area at upgrade 0 is locked.
    // This LevelId is compared with the highest level, the range below with the current one.
    if (upgrade < rule->Level || level.MaxLevelId < rule->LevelId) return -1;
    // Both ends count: {5, 9} opens the area in levels 5 to 9. A range with fewer than two numbers
    // keeps it locked.
    bool inRange = !rule->LevelRange || (rule->LevelRange->size() > 1 && level.LevelId >= (*rule->LevelRange)[0] &&
                                         level.LevelId <= (*rule->LevelRange)[1]);
    return inRange ? upgrade : -1;
}

int GameHelper::GetComboReward(const LevelCollection& level, int count) {
    if (!level.GameInWorldMapConfig || count < 1) return 0;
    const std::vector<int>& values = level.GameInWorldMapConfig->ComboValue;
    int times = level.LevelResult && level.LevelResult->UseDoubleCoinBoost ? 2 : 1;
    // With ComboValue {2, 4, 6}, a count of 2 gives 4 coins, or 8 with the boost. A count of 4 is
    // past the list and gives 0, not the last value.
    return static_cast<size_t>(count) <= values.size() ? values[count - 1] * times : 0;
}

// ---- Boosts

int GameHelper::GetBoostCount(BoostTypeEnum boost) { return StoreUIModel::Instance().BoostCount(boost); }
bool GameHelper::CheckIsBoostUnlock(BoostTypeEnum boost) { return StoreUIModel::Instance().IsBoostUnlocked(boost); }

bool GameHelper::UseBoost(BoostTypeEnum boost) {
    if (GetBoostCount(boost) < 1) return false;
    // Only announces the use; the count isn't changed here.
    GameEventDispatcher::Dispatch(UseBoostEvent{boost});
    return true;
}

int GameHelper::GetBoostPriceInGame(const LevelCollection& level, BoostTypeEnum boost) {
    const BoostConfig* row = level.BoostConfigs ? FindRow(*level.BoostConfigs, boost, &BoostConfig::BoostId) : nullptr;
    // Rounds up, so 10 diamonds for 3 boosts make (10 + 2) / 3 = 4 each. A BuyCount below 1 is
    // taken as 1, which avoids dividing by zero.
    return row ? (row->CostDiamond + std::max(row->BuyCount, 1) - 1) / std::max(row->BuyCount, 1) : 0;
}

// ---- Guides, and how often a level was entered

bool GameHelper::GetGameGuideState(int groupId) { return PlayerSave().GameGuideData.Get(std::to_string(groupId)); }

void GameHelper::SaveGameGuide(int groupId, bool finished) { PlayerSave().GameGuideData.Set(std::to_string(groupId), finished); }

void GameHelper::AddLevelEnterTime(int levelId) {
    auto& times = ClientMgr::Instance().GetStorageCookUpgradeData(CommonUtils::GetMapIdByLevelId(levelId)).LevelEnterTime;
    times.Set(std::to_string(levelId), GetLevelEnterTime(levelId) + 1);
}

int GameHelper::GetLevelEnterTime(int levelId) {
    const StorageCookUpgradeData* map = PlayerSave().UpgradeData.MapUpgradeData.Find(std::to_string(CommonUtils::GetMapIdByLevelId(levelId)));
    return map ? map->LevelEnterTime.Get(std::to_string(levelId)) : 0;
}

int GameHelper::GetLevelFailures(int levelId) {
    const StorageCookUpgradeData* map = PlayerSave().UpgradeData.MapUpgradeData.Find(std::to_string(CommonUtils::GetMapIdByLevelId(levelId)));
    // A map has a single FailCount, which belongs to the level in FailLevelId; its other levels
    // get 0.
    return map && map->FailLevelId == levelId ? map->FailCount.Get() : 0;
}

int GameHelper::GetLastFailures(int mapId) {
    const StorageCookUpgradeData* map = PlayerSave().UpgradeData.MapUpgradeData.Find(std::to_string(mapId));
    return map ? map->FailCount.Get() : 0;
}
