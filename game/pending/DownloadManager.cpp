#include "game/net/DownloadManager.h"

#include "engine/data/MainLoop.h"

std::shared_ptr<const DownloadInfo> DownloadManager::DownloadInSeconds(const std::string& fileName, const std::string& md5,
                                                                       std::function<void(const DownloadInfo&)> done) {
    auto info = std::make_shared<DownloadInfo>(DownloadInfo{.fileName = fileName, .fileMd5 = md5});
    info->result = DownloadResult::ServerUnreachable;
    info->isFinished = true;
    MainLoop::Instance().Post([info, done] {
        if (done) done(*info);
    });
    return info;
}

void DownloadManager::AbortAllDownloadTask() {}

OrderedMap<std::string, std::string> DownloadManager::FiterUpdateFiles(const OrderedMap<std::string, std::string>& md5ByName) { return md5ByName; }
