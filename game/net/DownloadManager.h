// Downloads files, a few at a time, and goes on where it was interrupted.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"
#include "game/net/DownloadInfo.h"

class DownloadManager : public Manager<DownloadManager> {
public:
    using InfoRef = std::shared_ptr<const DownloadInfo>;

    // `done` runs once, later, however it ends.
    InfoRef DownloadInSeconds(const std::string& fileName, const std::string& md5, std::function<void(const DownloadInfo&)> done);
    void AbortAllDownloadTask();
    // Those whose file is not here, or is another one.
    static OrderedMap<std::string, std::string> FiterUpdateFiles(const OrderedMap<std::string, std::string>& md5ByName);
};
