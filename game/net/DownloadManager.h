// Downloads files, a few at a time, and goes on where it was interrupted.
#pragma once

#include "engine/core/Manager.h"
#include "game/net/DownloadInfo.h"

class DownloadManager : public Manager<DownloadManager> {
public:
    // `done` runs once, later, however it ends.
    std::shared_ptr<const DownloadInfo> DownloadInSeconds(const std::string& fileName, const std::string& md5,
                                                          std::function<void(const DownloadInfo&)> done);
    void AbortAllDownloadTask();
};
