#include "game/world/MapDownloadMgr.h"

#include "game/net/AssetBundleEnum.h"
#include "game/net/DownloadManager.h"
#include "game/net/FilePathTools.h"
#include "game/net/VersionManager.h"

struct MapDownloadMgr::MapDownloadItem {
    std::vector<Bundle> bundles;
    std::vector<DownloadManager::InfoRef> tasks;
    enum { Asking, Running, Unreachable } state = Asking;
    Signal<float> progress;
    Signal<bool> done;
};

std::vector<MapDownloadMgr::Bundle> MapDownloadMgr::Named(GroupEnum group, std::initializer_list<const char*> patterns, int id) {
    std::vector<Bundle> bundles;
    for (const char* pattern : patterns) bundles.push_back({group, fmt::format(fmt::runtime(pattern), id)});
    return bundles;
}

bool MapDownloadMgr::AreHere(const std::vector<Bundle>& bundles) {
    return std::ranges::all_of(bundles, [](const Bundle& bundle) { return FilePathTools::IsFileExists(bundle.name); });
}

void MapDownloadMgr::Download(const std::string& tag, std::vector<Bundle> bundles, std::function<void(float)> progress,
                              std::function<void(bool)> done) {
    std::shared_ptr<MapDownloadItem>& item = DownloadTask[tag];
    bool first = !item;
    if (first) item = std::make_shared<MapDownloadItem>();
    if (progress) item->progress.Add(std::move(progress)).Forever();
    if (done) item->done.Add(std::move(done)).Forever();
    if (!first) return;

    item->bundles = std::move(bundles);
    VersionManager& versions = VersionManager::Instance();
    if (versions.ProtectMode) versions.EndProtect();
    versions.LoadVersionFile([item = item](bool reached) {
        if (reached) Start(*item);
        else item->state = MapDownloadItem::Unreachable;
    });
}

void MapDownloadMgr::Start(MapDownloadItem& item) {
    VersionManager& versions = VersionManager::Instance();
    OrderedMap<std::string, std::string> files;
    for (const Bundle& bundle : item.bundles)
        for (auto& [name, md5] : versions.GetUpdateFilesDict(AssetBundleEnum::NameOf(bundle.group), bundle.name))
            if (!files.Find(name)) files[name] = md5;
    for (auto& [name, md5] : DownloadManager::FiterUpdateFiles(files)) {
        item.tasks.push_back(DownloadManager::Instance().DownloadInSeconds(name, md5, [](const DownloadInfo& ended) {
            if (ended.result == DownloadResult::Success) VersionManager::Instance().RefreshRemoteToLocal({ended.fileName});
        }));
    }
    item.state = MapDownloadItem::Running;
}

void MapDownloadMgr::Step() {
    for (auto& [tag, item] : OrderedMap(DownloadTask)) {
        if (item->state == MapDownloadItem::Asking) continue;
        bool finished = true, failed = item->state == MapDownloadItem::Unreachable;
        float sum = 0;
        for (const DownloadManager::InfoRef& task : item->tasks) {
            finished &= task->isFinished;
            failed |= task->isFinished && task->result != DownloadResult::Success;
            sum += task->currProgress;
        }
        if (item->state == MapDownloadItem::Running) item->progress(item->tasks.empty() ? 1 : sum / static_cast<float>(item->tasks.size()));
        // The first one that fails ends it; the others go on, and are here when it is tried again.
        if (!finished && !failed) continue;
        DownloadTask.Erase(tag);
        item->done(!failed && AreHere(item->bundles));
    }
}
