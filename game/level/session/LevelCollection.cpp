#include "game/level/session/LevelCollection.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/activity/framework/ActivityUtils.h"
#include "game/activity/framework/EActivityType.h"
#include "game/world/ClientMgr.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/level/session/LevelResult.h"
#include "game/world/LevelUtils.h"
#include "game/world/NewUpgradeManager.h"

void LevelCollection::PrepareInit(int levelId, std::vector<BoostTypeEnum> boosts, int activityLevelId, EActivityType activityType,
                                  std::function<void()> done) {
    LevelId = levelId;
    BoostIds = std::move(boosts);
    ActivityLevelId = activityLevelId;
    ActivityType = activityType;
    if (ActivityUtils::InitMapIdAndMapConfig(*this)) {
        Init();
        if (done) done();
        return;
    }
    ClientMgr& client = ClientMgr::Instance();
    client.SetGameIds(CommonUtils::GetConfigMapIdByLevelId(levelId), CommonUtils::GetMapIdByLevelId(levelId));
    MapId = client.CurrGameInId();
    IsMap99 = MapId != client.CurrGameOutId();
    loading = MapConfigManager::Instance().GetMapConfigSetAsync(MapId, [this, done = std::move(done)](MapConfigManager::Set tables) {
        MapConfigSet = std::move(tables);
        if (MapConfigSet) Init();
        if (done) done();
    });
}

void LevelCollection::Init() {
    ClientMgr& client = ClientMgr::Instance();
    int shown = client.CurrGameOutId();
    client.SetCurrMapId(shown);
    client.IsMap99 = IsMap99;
    NewUpgradeManager::Instance().Refresh(MapId);
    const GameConfigManager& tables = GameConfigManager::Instance();
    CustomerTypeConfigs = &tables.CustomerTypeConfigs;
    ComboConfigs = &tables.ComboConfigs;
    BoostConfigs = &tables.BoostConfigs;

    if (!ActivityUtils::InitWorldIdAndWorldConfig(*this)) {
        const WorldConfigManager& worlds = WorldConfigManager::Instance();
        WorldId = CommonUtils::GetWorldIdByMapId(shown);
        WorldConfig = worlds.GetWorldConfig(WorldId);
        WorldMapConfig = WorldConfig ? WorldConfig->GetMap(shown) : nullptr;
        GameInWorldId = CommonUtils::GetWorldIdByMapId(MapId);
        GameInWorldConfig = worlds.GetWorldConfig(GameInWorldId);
        GameInWorldMapConfig = GameInWorldConfig ? GameInWorldConfig->GetMap(MapId) : nullptr;
    }
    NPCAttrConfigs = tables.GetNPCAttrConfigs(GameInWorldId, MapId);
    PrepareActivity();
    Switch(LevelId);
}

void LevelCollection::PrepareActivity() {
    IsCollectionActivity.clear();
    ShapeShiftingCustomers.clear();
    ActivityUtils::PrepareActivity(*this);
}

// A level that nobody has made yet leaves the one before in place, or the last one that there is.
void LevelCollection::Switch(int levelId) {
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
    battlePassCoins = 0;
    if (BattlePassActivityModel& pass = BattlePassActivityModel::Instance(); pass.IsActivityOpened())
        battlePassCoins = pass.GetRealLevelRewards(levelId, CopyConfig->Hard > 0);
    BoostIds.clear();
    LevelResult = std::make_shared<::LevelResult>(*this);
}

int LevelCollection::LastLevelWithGuests() const {
    for (auto level = MapConfigSet->CopyConfigs.rbegin(); level != MapConfigSet->CopyConfigs.rend(); ++level)
        if (MapConfigSet->GetTimeLineConfigByLvId(level->LevelId)) return level->LevelId;
    return 0;
}

std::shared_ptr<const CopyConfig> LevelCollection::GetLevelConfig(int levelId) const {
    if (auto own = ActivityUtils::GetLevelConfig(ActivityType, levelId, ActivityLevelId, *MapConfigSet)) return own;
    int row = levelId;
    if (IsMap99) {
        row += 10 * Random::Instance().Below(0, 5);
    } else if (const MapConfig* map = GameConfigManager::Instance().GetMapconfig(MapId)) {
        int index = CommonUtils::GetLevelIndex(levelId);
        if (index > map->FixedLevel) row = CommonUtils::GetLevelId(MapId, map->FixedLevel + (index - 1) % 10 * 5 + Random::Instance().Between(1, 5));
    }
    const ::CopyConfig* found = MapConfigSet->GetCopyConfig(row);
    if (!found) found = MapConfigSet->GetCopyConfig(levelId);   // the game's tables and the restaurant's need not be of one day
    return found ? std::shared_ptr<const ::CopyConfig>(MapConfigSet, found) : nullptr;
}

std::shared_ptr<const TimelineConfig> LevelCollection::GetTimelineConfig(const ::CopyConfig& level) const {
    if (auto own = ActivityUtils::GetTimelineConfig(ActivityType, ActivityLevelId)) return own;
    const ::TimelineConfig* found = MapConfigSet->GetTimeLineConfigByLvId(level.LevelId);
    return found ? std::shared_ptr<const ::TimelineConfig>(MapConfigSet, found) : nullptr;
}

void LevelCollection::GenerateManualConfig() {
    if (ActivityUtils::IsGenerateManualConfigFromStorage(ActivityType)) {
        MaxLevelId = ClientMgr::Instance().MaxLevel();
        CurrentUnlockLevelId = CommonUtils::GetUnlockedLevel();
    }
    FoodLevels.clear();
    AreaLevels.clear();
    for (const UpgradeConfig& upgrade : MapConfigSet->UpgradeConfigs) {
        int level = IsMap99 ? 2 : GetUpgradeLevel(upgrade.Id);
        for (int food : upgrade.FoodIds) FoodLevels[food] = level;
        for (int area : upgrade.AreaIds) AreaLevels[area] = level;
    }
}

int LevelCollection::GetUpgradeLevel(int upgradeId) const {
    if (auto own = ActivityUtils::GetUpgradeLevel(upgradeId, ActivityType, ActivityLevelId)) return *own;
    return std::max(0, NewUpgradeManager::Instance().GetLevel(upgradeId, MapId));   // what is not sold yet works as it came
}

void LevelCollection::ResetByGame(std::vector<BoostTypeEnum> boosts) {
    BoostIds = std::move(boosts);
    LevelResult = std::make_shared<::LevelResult>(*this);
    PrepareActivity();
}

void LevelCollection::Upgrade() { GenerateManualConfig(); }

bool LevelCollection::IsUseActivityTimeline() const { return ActivityUtils::IsUseActivityTimeline(ActivityType); }

int LevelCollection::GetCurrentActivityCount(EActivityType activity) const {
    auto found = LevelResult->CurrentActivityCount.find(ToString(activity));
    return found == LevelResult->CurrentActivityCount.end() ? 0 : found->second;
}
