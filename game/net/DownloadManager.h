// Downloads files, a few at a time. An attempt goes on where the last one was interrupted, also after a restart; a file
// appears in the download folder when it is whole and has the right digest.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"
#include "game/net/DownloadInfo.h"

#include <deque>

struct FileResult;

enum class ActivityResType { Non = -1, Activity, Bundle };

class DownloadManager : public Manager<DownloadManager> {
public:
    using InfoRef = std::shared_ptr<const DownloadInfo>;
    using Done = std::function<void(const DownloadInfo&)>;

    // `done` runs once, later, however it ends. Who asks for a file that is on its way already gets the same result.
    InfoRef DownloadInSeconds(const std::string& fileName, const std::string& md5, Done done);
    // What belongs to an activity or a sale, by its id; the file is named as in ActivityFile.h.
    InfoRef DownloadInSeconds(const std::string& directory, const std::string& fileNameWithMd5, ActivityResType type, Done done);
    InfoRef DownloadInSeconds(const std::string& directory, const std::string& fileName, const std::string& md5, Done done);

    // What was aborted ends with ForceAbort, in the next frame.
    void AbortAllDownloadTask();
    void AbortDownloadTask(const std::string& fileName);
    void SetMaxDownloadsCount(int count) { maxDownloads = count; }

    // Those whose file is neither in the download folder nor came with the game, or is another one. That the others are right is
    // noted: a game that ended at the wrong moment had not got round to it.
    static OrderedMap<std::string, std::string> FilterUpdateFiles(const OrderedMap<std::string, std::string>& md5ByName);

    // Copies "name.ab" of each name; `failed` hears of each that cannot be copied, `done` comes last, in a later frame.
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
    std::vector<DownloadRef> ended;                          // whose ends are told in the next step
};
