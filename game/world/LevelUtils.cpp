/*
 * Answers questions about level ids by joining the config tables with the player's save. The
 * arithmetic on an id gives its restaurant, which leads to the config set with the level's row and
 * to the saved results. Nothing is cached here, so answers follow the save and the tables as they
 * are at the call. Progress is written by LevelPassed and ClaimWorldProgressReward; the other
 * functions leave the save as it is.
 */
#include "game/world/LevelUtils.h"

#include "engine/core/Log.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/Balance.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/save/StorageCook.h"
#include "game/ui/windows/NoticeController.h"
#include "game/world/ClientMgr.h"
#include "game/world/WorldModel.h"

#include <climits>

namespace CommonUtils {

// As a level id this is the 11th level of restaurant 1, so it lies below the levels of later
// restaurants.
static constexpr int unlockedEarly = 1011;   // for what the tables say nothing about

static const GameConfigManager& Tables() { return GameConfigManager::Instance(); }

// ---- Where a level belongs

int GetWorldIdByMapId(int mapId) {
    for (const WorldConfig& world : WorldConfigManager::Instance().WorldConfigs)
        if (FindRow(world.MapConfigs, mapId, &WorldMapConfig::MapId)) return world.WorldId;
    return 0;
}

const RoundConfig* GetRoundConfig(int roundId) { return FindRow(Tables().RoundConfigs, roundId, &RoundConfig::Id); }

int GetWorldIdByRoundId(int roundId) {
    const RoundConfig* round = GetRoundConfig(roundId);
    return round ? round->WorldId : 0;
}

int GetRoundIdByLevelId(int levelId) { return Tables().GetRoundIdFromLevelId(levelId); }

int GetFirstLevelIdInRound(int roundId) { return Tables().GetRoundRange(roundId).start; }

int GetFirstRoundIdInWorld(int worldId) {
    // Takes the first matching row, so the result depends on the order of the table.
    const RoundConfig* first = FindRow(Tables().RoundConfigs, worldId, &RoundConfig::WorldId);
    return first ? first->Id : 0;
}

int GetLastLevel(int levelId) {
    int round = GetRoundIdByLevelId(levelId);
    // Inside a round the ids are consecutive. A round's first level steps back to the end of the
    // round before; in round 0 there is none to look up, so the level itself is returned.
    if (levelId != Tables().GetRoundRange(round).start) return levelId - 1;
    return round == 0 ? levelId : Tables().GetRoundRange(round - 1).end;
}

std::shared_ptr<const CopyConfig> GetLevelCfgByLevelId(int levelId) {
    auto set = MapConfigManager::Instance().GetMapConfigSet(GetConfigMapIdByLevelId(levelId));
    const CopyConfig* level = set ? set->GetCopyConfig(levelId) : nullptr;
    // The pointer aims at the row but shares ownership of the whole set, so the row stays valid
    // for as long as the caller holds it.
    return level ? std::shared_ptr<const CopyConfig>(set, level) : nullptr;
}

std::string GetDisplayIDByLevelId(int levelId) {
    auto set = MapConfigManager::Instance().GetMapConfigSet(GetMapIdByLevelId(levelId));
    if (!set) {
        Log::Error("GetDisplayIDByLevelId map id not exist!");
        return {};
    }
    const CopyConfig* level = set->GetCopyConfig(levelId);
    return level ? level->displayId : std::to_string(GetLevelIndex(levelId));
}

int GetMaxKeyNumInTheWorld(int worldId) {
    int sum = 0;
    // Counts one key for each level.
    for (const MapConfig& map : Tables().MapConfigs)
        if (map.WorldId == worldId) sum += map.LevelCount;
    return sum;
}

int GetBeforeWorldMaxKeyNum(int worldId) {
    int sum = 0;
    for (int world = 1; world < worldId; ++world) sum += GetMaxKeyNumInTheWorld(world);
    return sum;
}

// ---- How far the player is

void LevelPassed(int levelId) {
    // After 2999 would come 3000, which reads as index 0 of restaurant 3.
    if (GetLevelIndex(levelId) == 999) return;   // no id is left for a level after this one
    auto& results = ClientMgr::Instance().GetStorageCookUpgradeData(GetMapIdByLevelId(levelId)).LevelResults;
    StorageCookLevelResult& result = results.GetOrAdd(std::to_string(levelId));
    result.Success = true;
    result.Time = GameDay::Now();
}

// Compares with the highest win, so lower levels of the restaurant count as passed even without a
// result of their own.
bool IsPassedLevel(int levelId) { return ClientMgr::Instance().GetHighestWonLevel(GetMapIdByLevelId(levelId)) >= levelId; }

bool IsLevelUnlocked(int levelId) {
    // Level 2001 depends on restaurant 2 being open, while 2014 depends on 2013 being passed.
    return GetLevelIndex(levelId) == 1 ? ClientMgr::Instance().IsUnlock(GetMapIdByLevelId(levelId)) : IsPassedLevel(levelId - 1);
}

int GetUnlockedLevel() {
    const auto& maps = PlayerSave().UpgradeData.MapUnlockOrder;
    int newest = maps.Empty() ? 1 : maps[maps.Size() - 1];
    // The min keeps the + 1 from overflowing. The max covers a restaurant that is open but not yet
    // played: with 2014 won and restaurant 3 the newest, 2015 loses to 3001. An empty unlock order
    // counts as restaurant 1.
    return std::max(std::min(ClientMgr::Instance().MaxLevel(), INT_MAX - 1) + 1, GetLevelId(newest, 1));
}

// The world's model is replaced when the player travels, so it isn't kept here.
int GetRecommendedNextLevel() {
    const WorldModel* world = ClientMgr::Instance().GetWorldModel();
    return world ? world->GetRecommendedNextLevel() : -1;
}

bool IsReunlockLevel(int levelId) { return PlayerSave().ReunlockLevelIds.Contains(std::to_string(levelId)); }

// Keeps the order of the save, so GetFirstReunlockLevel gives the earliest entry there and not the
// lowest id. An unknown world gives an empty list.
static std::vector<int> ReunlockLevels(int worldId) {
    std::vector<int> levels;
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(worldId);
    for (const std::string& text : PlayerSave().ReunlockLevelIds) {
        int level = ParseNumber<int>(text).value_or(0);
        if (world && world->GetMap(GetMapIdByLevelId(level))) levels.push_back(level);
    }
    return levels;
}

int GetFirstReunlockLevel(int worldId) {
    std::vector<int> levels = ReunlockLevels(worldId);
    return levels.empty() ? -1 : levels[0];
}

int GetNearestReunlockLevel(int worldId, int levelId) {
    std::vector<int> levels = ReunlockLevels(worldId);
    // On a tie the earlier entry in the save wins: for 2012, with 2014 saved before 2010, it is
    // 2014.
    auto nearest = std::ranges::min_element(levels, {}, [levelId](int each) { return std::abs(each - levelId); });
    return nearest == levels.end() ? -1 : *nearest;
}

bool HasClaimedWorldProgressReward(int worldId, int star) { return PlayerSave().WorldProgressReward.Get(std::to_string(worldId)) >= star; }

// One number per world stands for its claimed rewards, so claiming 20 also marks 10 as claimed.
// Claim in rising order: the number is replaced, and a later 10 would open 20 again.
void ClaimWorldProgressReward(int worldId, int star) { PlayerSave().WorldProgressReward.Set(std::to_string(worldId), star); }

// ---- Upgrades

UpgradeLevelSum GetUpgradeTotalLevelInMap(int mapId) {
    UpgradeLevelSum sum;
    const StorageCookUpgradeData* saved = PlayerSave().UpgradeData.MapUpgradeData.Find(std::to_string(mapId));
    auto set = saved ? MapConfigManager::Instance().GetMapConfigSet(mapId) : nullptr;
    if (!set) return sum;
    for (auto& [item, level] : saved->UpgradeLevels) {
        // Levels below 1 and items without a row in the tables give null and add nothing.
        const UpgradeConfig* row = level >= 1 ? FindRow(set->UpgradeConfigs, ParseNumber<int>(item).value_or(0), &UpgradeConfig::Id) : nullptr;
        // Whatever isn't food counts as a cooker.
        int& kind = row && row->Type == UpgradeType::Food ? sum.food : sum.cooker;
        if (row) kind = AddClamped(kind, level);
    }
    return sum;
}

int GetUnlockLevelIdByFoodId(int foodId, int mapId) {
    auto set = MapConfigManager::Instance().GetMapConfigSet(mapId);
    if (const FoodConfig* food = set ? set->GetFoodConfigByFoodId(foodId) : nullptr) return food->UnlockLevel;
    Log::Error("### GetUnlockLevelIdByFoodId Errorr ###{}", foodId);
    return unlockedEarly;
}

// The row's own level comes first, then its first food, then its first area. An area may be found
// in several region tables; the later lookups overwrite the earlier ones, so a cooker outranks a
// food region, and that outranks a plate.
int GetUnlockLevelId(const UpgradeConfig& config, int mapId) {
    if (config.UnlockLevelId >= 1) return config.UnlockLevelId;
    if (!config.FoodIds.empty()) return GetUnlockLevelIdByFoodId(config.FoodIds[0], mapId);
    auto set = MapConfigManager::Instance().GetMapConfigSet(mapId);
    if (config.AreaIds.empty() || !set) return unlockedEarly;
    int area = config.AreaIds[0], level = unlockedEarly;
    if (auto* plate = FindRow(set->PlateRegionConfigs, area, &PlateRegionConfig::AreaId); plate && !plate->SupplyMaterials.empty())
        level = GetUnlockLevelIdByFoodId(plate->SupplyMaterials[0], mapId);
    if (auto* food = FindRow(set->FoodRegionConfigs, area, &FoodRegionConfig::AreaId)) level = GetUnlockLevelIdByFoodId(food->SupplyMaterial, mapId);
    if (auto* cooker = FindRow(set->CookRegionConfigs, area, &CookRegionConfig::AreaId)) {
        level = INT_MAX;   // a cooker without ingredients is never sold
        // A cooker is useful from its earliest ingredient on: with unlock levels 2007 and 2003 the
        // result is 2003. An ingredient missing from the tables counts as unlockedEarly and can
        // pull the result down.
        for (int ingredient : cooker->IngredientsList) level = std::min(level, GetUnlockLevelIdByFoodId(ingredient, mapId));
    }
    return level;
}

// Rebuilds the counts from won levels and only shows them; the save isn't changed. Won levels
// worth 10 pieces and two reached rounds priced 2 and 3 give spent = 5 and last = 3, so the notice
// says 10 and 8.
void RecalculateFragmentCount() {
    int total = 0, spent = 0, last = 0;
    for (auto& [map, saved] : PlayerSave().UpgradeData.MapUpgradeData) {
        auto set = MapConfigManager::Instance().TryGetMapConfigSet(ParseNumber<int>(map).value_or(0));
        if (!set) continue;
        for (auto& [id, result] : saved->LevelResults) {
            const CopyConfig* level = result->Success ? set->GetCopyConfig(ParseNumber<int>(id).value_or(0)) : nullptr;
            if (level) total += level->UnlockFragment;
        }
    }
    for (const RoundConfig& round : Tables().RoundConfigs) {
        // Stopping here relies on the rounds being listed in rising order of their levels.
        if (GetFirstLevelIdInRound(round.Id) >= PlayerSave().MaxLevel) break;
        last = round.UnlockFragmentCount;
        spent += last;
    }
    std::string text = fmt::format("TotalFragmentCount: {}\nFragmentCount: {}", total, total - spent + last);
    NoticeController::Open(ClientMgr::Instance(), {.DescString = text});
}

}  // namespace CommonUtils
