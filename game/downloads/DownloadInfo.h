// A download, while it runs and when it has ended.
#pragma once

#include <cstdint>
#include <string>

enum class DownloadResult { Unknown = -1, Success, Failed, TimeOut, ServerUnreachable, Md5Error, ForceAbort };

struct DownloadInfo {
    std::string fileName, fileMd5;                          // "ui/map2.ab", below the download folder
    std::string url;
    int64_t downloadSize = 0, downloadedSize = 0;           // bytes
    int retry = 3;                                          // further attempts
    float currProgress = 0;                                 // up to 1
    DownloadResult result = DownloadResult::Unknown;
    bool isFinished = false;
};
