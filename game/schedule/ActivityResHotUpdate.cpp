#include "game/schedule/ActivityResHotUpdate.h"

#include "engine/core/Log.h"
#include "game/downloads/ActivityFile.h"
#include "game/downloads/DownloadManager.h"
#include "game/net/APIManager.h"

bool ActivityResHotUpdate::IsActivityResourcesDownloaded(const std::string& id) const {
    const Resources* found = activityResDict.Find(id);
    return found && found->downloaded;
}

void ActivityResHotUpdate::CheckActivityResState() {
    for (auto& [id, needed] : activityResDict)
        needed.downloaded = std::ranges::all_of(needed.files, [](const std::string& file) { return ActivityFile(file).IsDownloaded(); });
}

void ActivityResHotUpdate::SetResources(const std::string& id, std::vector<std::string> files, int64_t until) {
    Resources& needed = activityResDict[id];
    needed.files = std::move(files);
    needed.until = until;
    for (const std::string& file : needed.files)
        if (ActivityFile known(file); known.IsDownloaded()) known.MarkDownloaded(until);   // its end may have changed
}

void ActivityResHotUpdate::PullResources(ActivityResType type) const {
    struct Wish {
        std::string id, file;
        int64_t until = 0;
    };
    OrderedMap<std::string, Wish> wishes;   // by file name on the disk
    int64_t now = APIManager::Instance().GetServerTime();
    for (auto& [id, needed] : activityResDict) {
        if (needed.until <= now) continue;
        for (const std::string& file : needed.files)
            if (Wish& wish = wishes[ActivityFile(file).name]; wish.until <= needed.until) wish = {id, file, needed.until};
    }
    for (auto& [name, wish] : wishes) {
        if (ActivityFile(wish.file).IsDownloaded()) continue;
        DownloadManager::Instance().DownloadInSeconds(wish.id, wish.file, type, [file = wish.file, until = wish.until](const DownloadInfo& info) {
            if (info.result == DownloadResult::Success) ActivityFile(file).MarkDownloaded(until);
            else if (info.result != DownloadResult::ForceAbort) Log::Error("can not download : {}", info.url);
        });
    }
}
