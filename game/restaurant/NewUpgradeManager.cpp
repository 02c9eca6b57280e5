#include "game/restaurant/NewUpgradeManager.h"

#include "engine/core/Clock.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/economy/CoinModel.h"
#include "game/restaurant/DecorateUIModel.h"
#include "game/restaurant/NewUpgradeShopModel.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

NewUpgradeManager::NewUpgradeManager() = default;
NewUpgradeManager::~NewUpgradeManager() = default;

// What was delivered, but not shown yet, is kept.
void NewUpgradeManager::Init() {
    for (auto& [mapId, model] : newUpgradeShopModelDict)
        for (const NeedUpAnim& item : model->Arrived()) unseen[mapId].push_back(item);
    newUpgradeShopModelDict.clear();
}

void NewUpgradeManager::Forget() {
    newUpgradeShopModelDict.clear();
    unseen.clear();
}

// The model is stored before it is filled, since the tables that it reads, and the items that it gives, may lead back here.
NewUpgradeShopModel& NewUpgradeManager::GetModel(int mapId) {
    if (mapId <= 0) mapId = ClientMgr::Instance().CurrGameInId();
    if (auto known = newUpgradeShopModelDict.find(mapId); known != newUpgradeShopModelDict.end()) return *known->second;
    // Reads the tables first: a level that waits for them asks for its machines at once, and must not find a model that is still empty.
    if (WorldConfigManager::Instance().GetWorldMapConfig(mapId)) MapConfigManager::Instance().GetMapConfigSet(mapId);
    std::unique_ptr<NewUpgradeShopModel>& model = newUpgradeShopModelDict[mapId];
    if (model) return *model;
    model = std::make_unique<NewUpgradeShopModel>(mapId);
    model->Init();
    model->Refresh();
    model->AddNeedUpAni(std::exchange(unseen[mapId], {}));
    return *model;
}

void NewUpgradeManager::EnterWorld(int worldId) {
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(worldId);
    if (!world) return;
    for (const WorldMapConfig& map : world->MapConfigs) GetModel(map.MapId);
}

void NewUpgradeManager::Refresh(int mapId) { GetModel(mapId).Refresh(); }

void NewUpgradeManager::Step() {
    elapsed += Clock::Instance().Delta();
    if (elapsed < 1 || SceneFsm::Instance().GetCurrSceneType() != SceneType::Game) return;
    elapsed = 0;
    NewUpgradeShopModel& model = GetModel(0);
    if (!UIManager::Instance().GetUIWindow("Common/NewUpGradeUI")) model.AddUpdateCheck();
    model.Refresh();
}

int NewUpgradeManager::GetLevel(int upgradeId, int mapId) {
    const NewUpgradeShopItemModel* item = GetModel(mapId).Find(upgradeId);
    return item ? item->Level : -1;
}

const UpgradeConfig* NewUpgradeManager::GetLevelCfg(int upgradeId, int level, int mapId) {
    const NewUpgradeShopItemModel* item = GetModel(mapId).Find(upgradeId);
    return item ? item->StepAt(level) : nullptr;
}

bool NewUpgradeManager::CanUpgrade(int upgradeId, int mapId) {
    const NewUpgradeShopItemModel* item = GetModel(mapId).Find(upgradeId);
    return item && item->IsForSale();
}

int NewUpgradeManager::GetTips() { return GetModel(0).GetTips(); }
int NewUpgradeManager::GetReputationByMap(int mapId) { return GetModel(mapId).GetReputation(); }
int64_t NewUpgradeManager::GetLastTime() { return GetModel(0).GetLastTime(); }
void NewUpgradeManager::SendFacilityIds() {
    DecorateUIModel::Instance().ShowDevices(false, GetModel(ClientMgr::Instance().CurrMapId()).FacilityIds());
}
void NewUpgradeManager::AddNeedUpAni(const NewUpgradeShopItemModel& item) { GetModel(item.Mapid).AddNeedUpAni(item); }

std::vector<int> CommonUtils::GetCanLevelUpCookers(int mapId, int worldId) {
    std::vector<int> items;
    auto set = MapConfigManager::Instance().TryGetMapConfigSet(mapId);
    if (!set) return items;
    const StorageCookUpgradeData* saved = PlayerSave().UpgradeData.MapUpgradeData.Find(std::to_string(mapId));
    int coins = CoinModel::Instance().CoinNumberByWorldId(worldId);
    for (const UpgradeConfig& row : set->UpgradeConfigs) {
        int level = saved ? saved->UpgradeLevels.Get(std::to_string(row.Id)) : 0;
        if (row.Level == level + 1 && row.Cash <= coins && ClientMgr::Instance().MaxLevel() >= GetUnlockLevelId(row, mapId)) items.push_back(row.Id);
    }
    return items;
}

int CommonUtils::GetRecommendCookerId(int mapId) {
    auto set = MapConfigManager::Instance().GetMapConfigSet(mapId);
    if (!set) return 0;
    auto& upgrades = NewUpgradeManager::Instance();
    std::pair<int, int> best;   // priority, item
    for (const UpgradeConfig& row : set->UpgradeConfigs)
        if (upgrades.CanUpgrade(row.Id, mapId) && row.Level == upgrades.GetLevel(row.Id, mapId) + 1)
            best = std::max(best, {row.RecommendPriority, row.Id});
    return best.second;
}
