#include "game/level/session/LevelCollection.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/config/activity/EActivityType.h"
#include "game/core/TextUtils.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityRestaurant.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelResult.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

void LevelCollection::PrepareInit(int levelId, int activityLevelId, EActivityType activityType, std::function<void()> done) {
    LevelId = levelId;
    ActivityLevelId = activityLevelId;
    ActivityType = activityType;
    MapId = CommonUtils::GetConfigMapIdByLevelId(levelId);
    int shown = CommonUtils::GetMapIdByLevelId(levelId);
    IsMap99 = MapId != shown;
    if (IsOrdinary()) ClientMgr::Instance().SetGameIds(MapId, shown);    // after an event the player returns to the last restaurant
    if (const ActivityRestaurant* own = Restaurant()) {
        MapConfigSet = own->Tables();
        if (MapConfigSet) Init();
        if (done) done();
        return;
    }
    loading = MapConfigManager::Instance().GetMapConfigSetAsync(MapId, [this, done = std::move(done)](MapConfigManager::Set tables) {
        MapConfigSet = std::move(tables);
        // `done` must be called even if Init throws.
        if (MapConfigSet && !Guarded("preparing a level", [this] { Init(); })) CopyConfig = {};
        if (done) done();
    });
}

const ActivityRestaurant* LevelCollection::Restaurant() const { return ActivityUtils::LevelsOf(*this).Restaurant(); }

void LevelCollection::Init() {
    ClientMgr& client = ClientMgr::Instance();
    int shown = IsMap99 ? ClientMgr::MAP_99_ID : MapId;
    if (IsOrdinary()) {
        client.SetCurrMapId(shown);
        client.IsMap99 = IsMap99;
        NewUpgradeManager::Instance().Refresh(MapId);
    }
    const GameConfigManager& tables = GameConfigManager::Instance();
    CustomerTypeConfigs = &tables.CustomerTypeConfigs;
    ComboConfigs = &tables.ComboConfigs;
    BoostConfigs = &tables.BoostConfigs;

    const WorldConfigManager& worlds = WorldConfigManager::Instance();
    WorldId = client.CurrWorldId();                  // pays in coins of the world that the player comes from, whoever owns the kitchen
    WorldConfig = worlds.GetWorldConfig(WorldId);
    if (const ActivityRestaurant* own = Restaurant()) {
        GameInWorldConfig = WorldConfig;
        GameInWorldId = ActivityRestaurant::WorldId;
        WorldMapConfig = GameInWorldMapConfig = own->World();
    } else {
        WorldMapConfig = worlds.GetWorldMapConfig(shown);
        GameInWorldId = CommonUtils::GetWorldIdByMapId(MapId);
        GameInWorldConfig = worlds.GetWorldConfig(GameInWorldId);
        GameInWorldMapConfig = GameInWorldConfig ? GameInWorldConfig->GetMap(MapId) : nullptr;
    }
    NPCAttrConfigs = tables.GetNPCAttrConfigs(GameInWorldId, MapId);
    PrepareActivity();
    Switch(LevelId);
}

void LevelCollection::PrepareActivity() {
    ShapeShiftingCustomers.clear();
    ActivityUtils::PrepareActivity(*this);
}

// If the level doesn't exist, keeps the current one, or else takes the last level that has guests.
void LevelCollection::Switch(int levelId) {
    int last = CommonUtils::GetLevelId(MapId * 100 + ClientMgr::MAP_99_ID, ClientMgr::MAP_99_MAX_LEVEL);
    if (IsMap99) levelId = std::min(levelId, last);   // after the last level, that one again
    auto copy = GetLevelConfig(levelId);
    auto timeline = copy ? GetTimelineConfig(*copy) : nullptr;
    if (!timeline) {
        Log::Error("There is no level {}", levelId);
        int other = CopyConfig ? LevelId : LastLevelWithGuests();
        if (!other || other == levelId) return;
        return Switch(other);
    }
    LevelId = levelId;
    CopyConfig = std::move(copy);
    TimelineConfig = std::move(timeline);
    GenerateManualConfig();
    BoostIds.clear();
    LevelResult = std::make_shared<::LevelResult>(*this);
}

int LevelCollection::LastLevelWithGuests() const {
    for (auto level = MapConfigSet->CopyConfigs.rbegin(); level != MapConfigSet->CopyConfigs.rend(); ++level)
        if (MapConfigSet->GetTimeLineConfigByLvId(level->LevelId)) return level->LevelId;
    return 0;
}

std::shared_ptr<const CopyConfig> LevelCollection::GetLevelConfig(int levelId) const {
    if (auto own = ActivityUtils::LevelsOf(*this).GetLevelConfig(levelId, ActivityLevelId, *MapConfigSet)) return own;
    int row = levelId;
    if (!IsOrdinary()) {
        // events play their levels as designed
    } else if (IsMap99) {
        row += 10 * Random::Instance().Below(0, 5);
    } else if (const MapConfig* map = GameConfigManager::Instance().GetMapconfig(MapId)) {
        int index = CommonUtils::GetLevelIndex(levelId);
        int first = map->FixedLevel + (index - 1) % 10 * 5;
        if (index > map->FixedLevel) row = CommonUtils::GetLevelId(MapId, first + Random::Instance().Between(1, 5));
    }
    const ::CopyConfig* found = MapConfigSet->GetCopyConfig(row);
    if (!found) found = MapConfigSet->GetCopyConfig(levelId);   // the restaurant's tables may be older than the game's
    return found ? std::shared_ptr<const ::CopyConfig>(MapConfigSet, found) : nullptr;
}

std::shared_ptr<const TimelineConfig> LevelCollection::GetTimelineConfig(const ::CopyConfig& level) const {
    if (auto own = ActivityUtils::LevelsOf(*this).GetTimelineConfig(ActivityLevelId)) return own;
    const ::TimelineConfig* found = MapConfigSet->GetTimeLineConfigByLvId(level.LevelId);
    return found ? std::shared_ptr<const ::TimelineConfig>(MapConfigSet, found) : nullptr;
}

void LevelCollection::GenerateManualConfig() {
    MaxLevelId = IsOrdinary() ? ClientMgr::Instance().MaxLevel() : LevelId;
    CurrentUnlockLevelId = IsOrdinary() ? CommonUtils::GetUnlockedLevel() : LevelId;
    FoodLevels.clear();
    AreaLevels.clear();
    for (const UpgradeConfig& upgrade : MapConfigSet->UpgradeConfigs) {
        int level = ActivityUtils::LevelsOf(*this).GetUpgradeLevel(upgrade.Id, Number());
        for (int food : upgrade.FoodIds) FoodLevels[food] = level;
        for (int area : upgrade.AreaIds) AreaLevels[area] = level;
    }
}

void LevelCollection::ResetByGame(std::vector<BoostTypeEnum> boosts) {
    BoostIds = std::move(boosts);
    LevelResult = std::make_shared<::LevelResult>(*this);
    PrepareActivity();
    ActivityUtils::OnBoostsTaken(*this);
}

void LevelCollection::ReloadUpgrades() { GenerateManualConfig(); }

int LevelCollection::GetCurrentActivityCount(EActivityType activity) const {
    auto found = LevelResult->CurrentActivityCount.find(ToString(activity));
    return found == LevelResult->CurrentActivityCount.end() ? 0 : found->second;
}
