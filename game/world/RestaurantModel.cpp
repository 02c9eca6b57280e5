#include "game/world/RestaurantModel.h"

#include "engine/core/Log.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/world/LevelModel.h"
#include "game/world/MapDownloadMgr.h"

namespace {

constexpr int firstMap = 1;   // it came with the game, and is open from the start

auto& Order() { return PlayerSave().UpgradeData.MapUnlockOrder; }

}  // namespace

std::shared_ptr<RestaurantModel> RestaurantModel::Make(const WorldMapConfig& config) {
    const MapConfig* map = GameConfigManager::Instance().GetMapconfig(config.MapId);
    MapConfigManager::Set tables = map ? MapConfigManager::Instance().GetMapConfigSet(config.MapId) : nullptr;
    if (!tables) {
        Log::Error("Restaurant {} has no tables, or no row in mapconfig", config.MapId);
        return nullptr;
    }
    std::shared_ptr<RestaurantModel> model(new RestaurantModel(config));
    model->mMapConfig = map;
    model->ProduceKeyCount = map->LevelCount;
    for (const CopyConfig& level : tables->CopyConfigs)
        if (ParseNumber<int>(level.MapId) == config.MapId)
            model->Levels.push_back(std::make_shared<LevelModel>(std::vector{LevelModel::Level(tables, &level)}));
    return model;
}

void RestaurantModel::Init(const RestaurantModel* before) {
    NeedKeyCount = before ? before->ProduceKeyCount : 0;
    Refresh();
}

std::string RestaurantModel::Tag() const { return std::to_string(StaticData->MapId); }

void RestaurantModel::Refresh() {
    int id = StaticData->MapId;
    auto& order = Order();
    if (id == firstMap) {
        // Inserted at the front, since the last entry decides which restaurant is next.
        if (!order.Contains(id)) order.Insert(0, id);
        RestauState = RestaurantState::Unlocked;
        RestauResState = RestaurantResourceState::Downloaded;
        return;
    }
    RestauResState = IsResDownloaded(id) ? RestaurantResourceState::Downloaded : RestaurantResourceState::NeedDownload;
    if (MapDownloadMgr::Instance().IsDownloading(Tag())) {
        RestauResState = RestaurantResourceState::Downloading;
        if (!followsDownload) FollowDownload({});
    }
    bool next = !order.Empty() && id - 1 == order[order.Size() - 1];
    RestauState = order.Contains(id) ? RestaurantState::Unlocked : next ? RestaurantState::NextLocked : RestaurantState::Locked;
    if (order.Empty()) Log::Error("Restaurant {} stays locked: the save has no open restaurant", id);
}

bool RestaurantModel::IsResDownloaded(int mapId) { return MapDownloadMgr::AreDownloaded(MapDownloadMgr::MapBundles(mapId)); }

void RestaurantModel::DownloadRes(std::function<void(float)> progress, std::function<void(bool)> done, bool onlyDownloadGameSceneRes) {
    // Also what all restaurants share, since that may have changed with this one.
    MapDownloadMgr::Bundles bundles = MapDownloadMgr::MapBundles(StaticData->MapId);
    if (onlyDownloadGameSceneRes) bundles.pop_back();
    bundles.insert(bundles.begin(), MapDownloadMgr::KitchenBundle());
    if (!followsDownload) FollowDownload(std::move(bundles));
    if (progress || done) MapDownloadMgr::Instance().Download(Tag(), {}, std::move(progress), std::move(done));
}

// Starts the download, or joins the one that is running: the world may have been built again since it began.
void RestaurantModel::FollowDownload(MapDownloadMgr::Bundles bundles) {
    followsDownload = true;
    bool begins = !MapDownloadMgr::Instance().IsDownloading(Tag());
    auto started = std::make_shared<bool>(false);
    auto report = [begins, id = Tag()](const char* status) {
        if (begins) ZIRA::Instance().SendGameEvent(GameEventType::GameEventDownloadMap, id, {}, {}, status);
    };
    MapDownloadMgr::Instance().Download(
        Tag(), std::move(bundles),
        [self = shared_from_this(), started, report](float part) {
            if (!std::exchange(*started, true)) report("start");
            self->OnDownloading(part);
        },
        [self = shared_from_this(), started, report](bool success) {
            if (*started) report(success ? "success" : "fail");
            self->followsDownload = false;
            self->Refresh();
            self->OnDownloadFinished(success);
        });
    RestauResState = RestaurantResourceState::Downloading;
}
