/*
 * Turns requests for files into HTTP downloads that are resumed, checked and retried. Add joins a
 * request to a download that waits or runs, or queues a new one in pendingDownloads. Step moves
 * downloads to running, where Start asks for the size, GetFile fetches the bytes, Write appends
 * them to a temporary file and Finish checks and renames it. A failed attempt goes through Retry
 * back to the queue; a download that is over goes through End to ended, from which the next Step
 * calls the callbacks.
 */
#include "game/downloads/DownloadManager.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Worker.h"
#include "engine/net/Http.h"
#include "game/core/EventManager.h"
#include "game/core/TextUtils.h"
#include "game/downloads/ActivityFile.h"
#include "game/downloads/AssetUtils.h"
#include "game/downloads/FilePathTools.h"
#include "game/downloads/VersionManager.h"
#include "game/net/BIManager.h"
#include "game/net/SDKEvents.h"

// Further attempts after the first: a count of 3 allows four in all, since Retry gives up when it
// finds the count at 0.
static constexpr int retries = 3;
static constexpr float sizeLimit = 5, bytesLimit = 20;   // seconds, for the request for a file's size and for the file itself

// One file on its way, for all who have asked for it.
struct DownloadManager::Download {
    std::shared_ptr<DownloadInfo> info;
    std::string savePath, tempPath;
    Signal<const DownloadInfo&> done;
    Ref<HttpCall> call;
    bool over = false;              // it has ended: later replies are ignored
    std::string fault;              // why its bytes could not be written
};

static void Report(CommonGameEventType type, const DownloadInfo& info, std::string second, std::string third = {}) {
    std::vector<std::string> params{info.fileName, std::move(second)};
    if (!third.empty()) params.push_back(std::move(third));
    BIManager::Instance().SendCommonGameEvent(type, params);
}

static void Raise(const DownloadInfo& info, const std::string& stage) {
    EventManager::Instance().Raise(DownloadFileEvent{info.fileName, stage, static_cast<int>(info.downloadedSize)});
}

// ---- Asking

DownloadManager::InfoRef DownloadManager::DownloadInSeconds(const std::string& fileName, const std::string& md5, Done done) {
    return DownloadInSeconds(VersionManager::Instance().GetResRootVersion(), fileName, md5, std::move(done));
}

DownloadManager::InfoRef DownloadManager::DownloadInSeconds(const std::string& directory, const std::string& fileNameWithMd5,
                                                            ActivityResType type, Done done) {
    std::string given = FilePathTools::NormalizePath(fileNameWithMd5);
    DownloadInfo info;
    // If the name yields no file or the directory is unsafe, info goes to Add empty. The URL keeps
    // the name as given, while the local file takes the name that ActivityFile read from it.
    if (ActivityFile file(given); !file.name.empty() && IsSafeRelativePath(directory)) {
        info.fileMd5 = file.md5;
        info.fileName = file.name;
        info.url = fmt::format("{}/{}/{}/{}", FilePathTools::AssetBundleDownloadPath(),
                               type == ActivityResType::Bundle ? "bundles" : "activities", directory, given);
    }
    return Add(std::move(info), std::move(done));
}

DownloadManager::InfoRef DownloadManager::DownloadInSeconds(const std::string& directory, const std::string& fileName, const std::string& md5,
                                                            Done done) {
    std::string name = FilePathTools::NormalizePath(fileName);
    std::string url = fmt::format("{}/{}/{}", FilePathTools::AssetBundleDownloadPath(), directory, name);
    return Add({.fileName = name, .fileMd5 = md5, .url = url}, std::move(done));
}

DownloadManager::InfoRef DownloadManager::Add(DownloadInfo info, Done done) {
    // The same URL with a new digest is another download, which Step holds back while the older
    // one uses their common temporary file. Downloads in ended are not searched, so a request made
    // between the end and its callbacks creates a new download.
    auto same = [&](const DownloadRef& each) { return each->info->url == info.url && each->info->fileMd5 == info.fileMd5; };
    DownloadRef download;
    if (auto found = std::ranges::find_if(running, same); found != running.end()) download = *found;
    if (auto found = std::ranges::find_if(pendingDownloads, same); found != pendingDownloads.end()) download = *found;
    bool known = download != nullptr;
    if (!known) {
        download = std::make_shared<Download>();
        download->info = std::make_shared<DownloadInfo>(std::move(info));
        download->info->retry = retries;
        download->savePath = FilePathTools::GetBundleLoadPath(download->info->fileName);
        download->tempPath = download->savePath + ".temp";
    }
    // Added before the name is checked, so a caller whose request is refused gets its callback
    // too, from the next Step.
    if (done) download->done.Add(std::move(done)).Forever();
    if (known) return download->info;
    if (IsSafeRelativePath(download->info->fileName)) {
        pendingDownloads.push_back(download);
    } else {
        Log::Warning("A download was refused: its name is not a path in the download folder");
        End(download, DownloadResult::Failed);
    }
    return download->info;
}

OrderedMap<std::string, std::string> DownloadManager::FilterUpdateFiles(const OrderedMap<std::string, std::string>& md5ByName) {
    OrderedMap<std::string, std::string> others;
    std::vector<std::string> right;
    for (auto& [name, md5] : md5ByName) {
        std::string file = FilePathTools::GetBundleLoadPath(name);
        // If the disk has no room for a copy, a bundle that came with the game is read from where it was installed.
        if (!Files::Exists(file)) file = FilePathTools::streamingAssetsPath_Platform() + "/" + name;
        if (AssetUtils::BuildFileMd5(file).value_or("") == Trimmed(md5)) right.push_back(name);
        else others[name] = md5;
    }
    if (!right.empty()) VersionManager::Instance().RefreshRemoteToLocal(right);
    return others;
}

// ---- An attempt: first the size, then the bytes that are not here yet

void DownloadManager::Step() {
    // The list is taken out first because a callback may ask for or abort downloads, which can add
    // to ended during the loop. Those additions wait for the next step.
    for (const DownloadRef& download : std::exchange(ended, {})) {
        download->info->isFinished = true;
        download->done(*download->info);
    }

    auto runs = [this](const DownloadRef& waiting) {   // an older version of the same file, perhaps
        return std::ranges::any_of(running, [&](const DownloadRef& each) { return each->tempPath == waiting->tempPath; });
    };
    // A limit lowered below the number that run stops none of them; it holds back new ones until
    // enough have ended. A waiting download whose temporary file is in use is passed over, so
    // those behind it can start.
    while (static_cast<int>(running.size()) < maxDownloads) {
        auto next = std::ranges::find_if_not(pendingDownloads, runs);
        if (next == pendingDownloads.end()) return;
        DownloadRef download = *next;
        pendingDownloads.erase(next);
        running.push_back(download);
        Start(download);
    }
}

void DownloadManager::Start(const DownloadRef& download) {
    DownloadInfo& info = *download->info;
    Files::MakeFolders(download->tempPath.substr(0, download->tempPath.rfind('/')));
    // The length of what an earlier attempt left is the position to go on from; without such a
    // file it is 0.
    info.downloadedSize = Files::Size(download->tempPath).value_or(0);

    Log::Info("Start Download:{}", info.fileName);
    Report(CommonGameEventType::HeadFileStart, info, "0", std::to_string(info.retry));
    HttpRequest request{.url = info.url, .method = HttpMethod::Head, .timeout = sizeLimit};
    download->call = Http::Instance().Send(*this, std::move(request), [this, download](HttpReply reply) {
        DownloadInfo& info = *download->info;
        if (download->over) return;   // aborted in the meantime
        // GetFile needs the size for the range, the limit and the progress, so a reply without a
        // usable, non-negative length fails the attempt even if its status is good.
        auto size = ParseNumber<int32_t>(reply.Header("Content-Length").value_or(""));
        if (reply.Ok() && size && *size >= 0) {
            info.downloadSize = *size;
            Report(CommonGameEventType::HeadFileSuccess, info, std::to_string(info.downloadSize), std::to_string(info.retry));
            return GetFile(download);
        }
        bool late = reply.end == HttpEnd::ConnectTimeOut || reply.end == HttpEnd::TimeOut;
        Report(late ? CommonGameEventType::HeadFileTimeout : CommonGameEventType::HeadFileFailure, info, "0", std::to_string(info.retry));
        Log::Info("No size of {}: status {} {}", info.fileName, reply.status, reply.error);
        Retry(download, reply.end == HttpEnd::Finished ? DownloadResult::Failed : DownloadResult::ServerUnreachable);
    });
}

void DownloadManager::GetFile(const DownloadRef& download) {
    DownloadInfo& info = *download->info;
    // A fault left from an earlier attempt would make the reply handler below retry even a
    // complete file.
    download->fault.clear();
    HttpRequest request{.url = info.url, .timeout = bytesLimit, .maxSize = info.downloadSize};
    // The end of a range is inclusive, but HTTP lets it lie past the last byte. With 400 of 1000
    // bytes here the range is 400-1000, and the server sends 400 to 999. With all 1000 here it is
    // 1000-1000, which begins beyond the file and is answered with 416; an end of 999 would make
    // that range invalid instead.
    request.range = fmt::format("{}-{}", info.downloadedSize, info.downloadSize);
    request.onPart = [this, download, begun = false](const HttpReply& reply, std::string_view part) mutable {
        // Only the first part decides, since Write moves downloadedSize on and the header would no
        // longer match. With 400 bytes here, status 206 with a Content-Range of "bytes
        // 400-999/1000" goes on, and so does 206 without that header. Otherwise the old bytes must
        // go, because Write appends.
        std::string rest = fmt::format("bytes {}-", download->info->downloadedSize);
        bool goesOn = reply.status == 206 && reply.Header("Content-Range").value_or(rest).starts_with(rest);
        if (!std::exchange(begun, true) && !goesOn) {   // the server ignores ranges and sends the whole file
            Files::Delete(download->tempPath);
            download->info->downloadedSize = 0;
        }
        Write(*download, part);
    };
    Report(CommonGameEventType::DownloadFileStart, info, std::to_string(info.downloadedSize));
    download->call = Http::Instance().Send(*this, std::move(request), [this, download](HttpReply reply) {
        DownloadInfo& info = *download->info;
        if (download->over) return;   // aborted in the meantime
        // Checked before the status: Write has already raised and reported the fault, so it is not
        // reported again here.
        if (!download->fault.empty()) return Retry(download, DownloadResult::Failed);
        if (reply.Ok()) return Finish(download);
        Log::Info("The download of {} broke off: status {} {}", info.fileName, reply.status, reply.error);
        if (reply.end != HttpEnd::Finished) {
            Report(CommonGameEventType::DownloadFileFailure, info, "0", "rep=null");
            return Retry(download, DownloadResult::ServerUnreachable);
        }
        // What was downloaded before is at least as long as this file, so the next attempt begins from nothing.
        if (reply.status == 416) Files::Delete(download->tempPath);
        Report(CommonGameEventType::DownloadFileFailure, info, std::to_string(info.downloadedSize), std::to_string(reply.status));
        Retry(download, DownloadResult::Failed);
    });
}

void DownloadManager::Write(Download& download, std::string_view part) {
    DownloadInfo& info = *download.info;
    FileResult written = Files::Append(download.tempPath, part);
    if (!written) {
        // Set before the call is aborted, because the reply handler in GetFile chooses Retry by
        // it.
        download.fault = written.DiskFull() ? "DiskFullException" : "IOException";
        Raise(info, download.fault);
        VersionManager::Instance().ToldOfFullDisk |= written.DiskFull();
        Report(CommonGameEventType::DownloadFileFailure, info, std::to_string(info.downloadedSize), download.fault);
        download.call->Abort();
        if (written.DiskFull()) {
            Files::Delete(download.tempPath);        // leaves the remaining space to the player's save
            info.retry = 0;                          // another attempt would download it all again, and fill the disk again
        }
        return;
    }
    // Counted after the append has succeeded, so that the count follows the length of the
    // temporary file.
    info.downloadedSize += static_cast<int64_t>(part.size());
    // The max avoids a division by zero for an empty file. 600 of 1000 bytes give 0.6.
    info.currProgress = static_cast<float>(info.downloadedSize) / static_cast<float>(std::max<int64_t>(info.downloadSize, 1));
}

void DownloadManager::Finish(const DownloadRef& download) {
    DownloadInfo& info = *download->info;
    // The digest covers the whole file, not just the bytes of this attempt: an earlier part may
    // stem from another version saved under the same name.
    std::string md5 = AssetUtils::BuildFileMd5(download->tempPath).value_or("");
    if (md5 != Trimmed(info.fileMd5)) {
        Log::Info("md5 error, retry download:{} => {} ## {}", download->tempPath, md5, info.fileMd5);
        Files::Delete(download->tempPath);
        Raise(info, "failure");
        Report(CommonGameEventType::DownloadFileFailure, info, std::to_string(info.downloadedSize), "md5");
        info.currProgress = 0;
        return Retry(download, DownloadResult::Md5Error);
    }
    // Renamed only after the digest has matched, so a reader of savePath does not meet a partial
    // download. The finish event follows the rename, so that listeners who read the file find the
    // new one.
    if (!Files::Rename(download->tempPath, download->savePath)) {
        Raise(info, "IOException");
        Report(CommonGameEventType::DownloadFileFailure, info, std::to_string(info.downloadedSize), "IOException");
        return Retry(download, DownloadResult::Failed);
    }
    info.currProgress = 1;
    Raise(info, "finish");
    Report(CommonGameEventType::DownloadFileSuccess, info, std::to_string(info.downloadedSize));
    End(download, DownloadResult::Success);
}

// Gives up its slot and joins the back of the queue, so one failing file does not hold up the
// others. Three failures count retry down from 3 to 0, and the fourth ends the download. Meanwhile
// info shows the result of the latest failure.
void DownloadManager::Retry(const DownloadRef& download, DownloadResult result) {
    if (download->info->retry < 1) return End(download, result);
    download->info->result = result;
    --download->info->retry;
    std::erase(running, download);
    pendingDownloads.push_back(download);
}

// Callbacks are left to Step, so none runs inside DownloadInSeconds or an abort. This removes the
// download from running only: a caller must have taken it out of pendingDownloads, or Step would
// start it again.
void DownloadManager::End(const DownloadRef& download, DownloadResult result) {
    download->info->result = result;
    download->over = true;
    std::erase(running, download);
    ended.push_back(download);
}

// ---- Aborting

void DownloadManager::AbortAllDownloadTask() {
    while (!running.empty()) Abort(running.front());
    for (const DownloadRef& download : std::exchange(pendingDownloads, {})) Abort(download);
}

void DownloadManager::AbortDownloadTask(const std::string& fileName) {
    // At most one can match, since downloads of the same name share a temporary file and do not
    // run together.
    auto found = std::ranges::find_if(running, [&](const DownloadRef& each) { return each->info->fileName == fileName; });
    if (found != running.end()) Abort(*found);
}

// Taken by value: callers pass an element of running, which End erases before it adds the download
// to ended, so a reference would no longer lead to it. The temporary file is kept, and a later
// request can go on from it.
void DownloadManager::Abort(DownloadRef download) {
    if (download->call) {
        download->call->Abort();
        // Also if the file itself was on its way, not the request for its size.
        Report(CommonGameEventType::HeadFileAbort, *download->info, "0", std::to_string(download->info->retry));
    }
    download->info->retry = 0;
    End(download, DownloadResult::ForceAbort);
}

// ---- The bundles that came with the game

void DownloadManager::CopyBundleToDownloadFolder(const std::string& source, const std::string& destination, std::vector<std::string> names,
                                                 std::function<void()> done, std::function<void(const std::string&, FileResult)> failed) {
    auto failures = std::make_shared<std::vector<std::pair<std::string, FileResult>>>();
    auto copy = [source, destination, names = std::move(names), failures] {
        for (const std::string& name : names) {
            std::string to = fmt::format("{}/{}.ab", destination, name);
            std::optional<std::string> bytes = Files::Read(fmt::format("{}/{}.ab", source, name));
            // Stays at ENOENT if the source cannot be read, whatever the cause. A failure is noted
            // and the loop goes on with the next name.
            FileResult copied{ENOENT};
            if (bytes) copied = Files::MakeFolders(to.substr(0, to.rfind('/')));
            if (bytes && copied) copied = Files::Replace(to, *bytes);
            if (!copied) failures->emplace_back(name, copied);
        }
    };
    Worker::Instance().Add(copy, [failures, done = std::move(done), failed = std::move(failed)](bool) {
        for (auto& [name, error] : *failures)
            if (failed) failed(name, error);
        if (done) done();
    });
}
