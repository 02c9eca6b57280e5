/*
 * Makes a restaurant's model the first time it is asked for and keeps it until Init(), after which
 * pointers from GetModel() no longer hold.
 */
#include "game/restaurant/ReputationManager.h"

#include "game/config/WorldConfigManager.h"
#include "game/restaurant/ReputationModel.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/ClientMgr.h"

ReputationManager::ReputationManager() = default;
ReputationManager::~ReputationManager() = default;

void ReputationManager::Init() { reputationModelDict.clear(); }

ReputationModel* ReputationManager::GetModel(int mapId) {
    // A restaurant without a table keeps its empty model, so the tables are not searched again,
    // but callers get null.
    std::unique_ptr<ReputationModel>& model = reputationModelDict[mapId];
    if (!model) model = std::make_unique<ReputationModel>(mapId);
    return model->LevelMax > 0 ? model.get() : nullptr;
}

// The models count the restaurants' coins from now on.
void ReputationManager::EnterWorld(int worldId) {
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(worldId);
    if (!world) return;
    for (const WorldMapConfig& map : world->MapConfigs) GetModel(map.MapId);
}

void ReputationManager::OnChange() {
    int mapId = ClientMgr::Instance().CurrMapId();
    if (ReputationModel* model = GetModel(mapId)) model->Refresh();
    // Listeners hear of it even where there is no model.
    EventDispatcher::Raise(ReputationChangedEvent{mapId});
}
