// Downloads files, a few at a time. An attempt goes on where the last one was interrupted, also after a restart; a file
// appears in the download folder when it is whole and has the right digest.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"
#include "game/downloads/DownloadInfo.h"

#include <deque>

struct FileResult;

enum class ActivityResType { Non = -1, Activity, Bundle };

class DownloadManager : public Manager<DownloadManager> {
public:
    using InfoRef = std::shared_ptr<const DownloadInfo>;
    using Done = std::function<void(const DownloadInfo&)>;

    // `done` runs once, later, however the download ends. Asking for a file that is already on its way gives the same result.
    InfoRef DownloadInSeconds(const std::string& fileName, const std::string& md5, Done done);
    // For files of an activity or a sale: `directory` is its id, and the file is named as in ActivityFile.h.
    InfoRef DownloadInSeconds(const std::string& directory, const std::string& fileNameWithMd5, ActivityResType type, Done done);
    InfoRef DownloadInSeconds(const std::string& directory, const std::string& fileName, const std::string& md5, Done done);

    // Aborted downloads end with ForceAbort, in the next frame. With a name, only a download that runs is aborted, not one that waits.
    void AbortAllDownloadTask();
    void AbortDownloadTask(const std::string& fileName);
    void SetMaxDownloadsCount(int count) { maxDownloads = count; }

    // Returns those whose file is missing or different. The others are noted as up to date, in case an earlier run ended before doing so.
    static OrderedMap<std::string, std::string> FilterUpdateFiles(const OrderedMap<std::string, std::string>& md5ByName);

    // Copies "name.ab" for each name. Then, in a later frame, calls `failed` for each that could not be copied, and `done` last.
    void CopyBundleToDownloadFolder(const std::string& source, const std::string& destination, std::vector<std::string> names,
                                    std::function<void()> done, std::function<void(const std::string& name, FileResult error)> failed);

private:
    struct Download;
    using DownloadRef = std::shared_ptr<Download>;

    void Step() override;

    InfoRef Add(DownloadInfo info, Done done);
    void Start(const DownloadRef& download);
    void GetFile(const DownloadRef& download);
    void Write(Download& download, std::string_view part);
    void Finish(const DownloadRef& download);
    void Retry(const DownloadRef& download, DownloadResult result);
    void End(const DownloadRef& download, DownloadResult result);
    void Abort(DownloadRef download);

    int maxDownloads = 4;
    std::deque<DownloadRef> pendingDownloads;
    std::vector<DownloadRef> running;
    std::vector<DownloadRef> ended;                          // their callbacks run in the next step
};
