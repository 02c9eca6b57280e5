#include "game/world/MapDownloadMgr.h"

#include "game/config/WorldConfigManager.h"
#include "game/downloads/AssetBundleEnum.h"
#include "game/downloads/DownloadManager.h"
#include "game/downloads/FilePathTools.h"
#include "game/downloads/VersionManager.h"

struct MapDownloadMgr::MapDownloadItem {
    Bundles bundles;
    std::vector<DownloadManager::InfoRef> tasks;
    enum { Asking, Running, Unreachable } state = Asking;
    Signal<float> progress;
    Signal<bool> done;
};

MapDownloadMgr::Bundles MapDownloadMgr::MapBundles(int mapId) {
    return Named(GroupEnum::Map, {"ui/map{}.ab", "audios/bgm/bgm_map{}.ab", "spriteatlas/map{}gameatlas.ab", "spriteatlas/map{}atlas.ab"}, mapId);
}

MapDownloadMgr::Bundles MapDownloadMgr::WorldBundles(int worldId) {
    return Named(GroupEnum::World,
                 {"ui/world{}.ab", "audios/bgm/bgm_world{}.ab", "spriteatlas/world{}atlas.ab", "spriteatlas/world{}bgatlas.ab"},
                 worldId);
}

MapDownloadMgr::Bundles MapDownloadMgr::WorldMapBundles(int worldId) {
    Bundles bundles = WorldBundles(worldId);
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(worldId);
    if (world && !world->MapConfigs.empty()) std::ranges::move(MapBundles(world->MapConfigs[0].MapId), std::back_inserter(bundles));
    return bundles;
}

MapDownloadMgr::Bundle MapDownloadMgr::KitchenBundle() { return {GroupEnum::Map, "spriteatlas/uigamepictureatlas.ab"}; }

MapDownloadMgr::Bundles MapDownloadMgr::Named(GroupEnum group, std::initializer_list<const char*> patterns, int id) {
    Bundles bundles;
    for (const char* pattern : patterns) bundles.push_back({group, fmt::format(fmt::runtime(pattern), id)});
    return bundles;
}

bool MapDownloadMgr::AreDownloaded(const Bundles& bundles) {
    return std::ranges::all_of(bundles, [](const Bundle& bundle) { return FilePathTools::IsFileExists(bundle.name); });
}

std::vector<DownloadManager::InfoRef> MapDownloadMgr::Fetch(const Bundles& bundles) {
    OrderedMap<std::string, std::string> files;
    for (const Bundle& bundle : bundles)
        for (auto& [name, md5] : VersionManager::Instance().GetUpdateFilesDict(AssetBundleEnum::NameOf(bundle.group), bundle.name))
            if (!files.Find(name)) files[name] = md5;
    std::vector<DownloadManager::InfoRef> downloads;
    for (auto& [name, md5] : DownloadManager::FilterUpdateFiles(files)) {
        downloads.push_back(DownloadManager::Instance().DownloadInSeconds(name, md5, [](const DownloadInfo& ended) {
            if (ended.result != DownloadResult::Success) return;
            // The server may have announced a newer file since; this one must not be recorded as that.
            VersionManager& versions = VersionManager::Instance();
            const VersionInfo* now = versions.GetRemoteVersion();
            const AssetBundleInfo* offered = now ? now->Find(ended.fileName) : nullptr;
            if (offered && offered->Md5 == ended.fileMd5) versions.RefreshRemoteToLocal({ended.fileName});
        }));
    }
    return downloads;
}

void MapDownloadMgr::Download(const std::string& tag, Bundles bundles, std::function<void(float)> progress,
                              std::function<void(bool)> done) {
    std::shared_ptr<MapDownloadItem>& item = downloadTask[tag];
    bool first = !item;
    if (first) item = std::make_shared<MapDownloadItem>();
    if (progress) item->progress.Add(std::move(progress)).Forever();
    if (done) item->done.Add(std::move(done)).Forever();
    if (!first) return;

    item->bundles = std::move(bundles);
    VersionManager& versions = VersionManager::Instance();
    versions.ToldOfFullDisk = false;   // while it is set, only the player starts downloads, and should hear of a full disk again
    if (versions.ProtectMode) versions.EndProtect();
    versions.LoadVersionFile([item = item](bool reached) {
        if (reached) item->tasks = Fetch(item->bundles);
        item->state = reached ? MapDownloadItem::Running : MapDownloadItem::Unreachable;
    });
}

void MapDownloadMgr::Step() {
    for (auto& [tag, item] : OrderedMap(downloadTask)) {
        if (item->state == MapDownloadItem::Asking) continue;
        bool finished = true, failed = item->state == MapDownloadItem::Unreachable;
        float sum = 0;
        for (const DownloadManager::InfoRef& task : item->tasks) {
            finished &= task->isFinished;
            failed |= task->isFinished && task->result != DownloadResult::Success;
            sum += task->currProgress;
        }
        if (item->state == MapDownloadItem::Running) item->progress(item->tasks.empty() ? 1 : sum / static_cast<float>(item->tasks.size()));
        // The first failure ends the task. The other files go on, and are here for the next try.
        if (!finished && !failed) continue;
        downloadTask.Erase(tag);
        bool here = !failed && AreDownloaded(item->bundles);
        if (!here) VersionManager::Instance().EndProtect();   // the next try asks the server again
        item->done(here);
    }
}
