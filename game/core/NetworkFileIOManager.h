// Fetches small files from other servers, mostly pictures, and caches them in memory, and on the disk for a week.
// Pixels::DecodeUntrusted reads the pictures.
#pragma once

#include "engine/core/Manager.h"
#include "game/core/FileMemoryCacheManager.h"

#include <functional>
#include <string>
#include <unordered_map>

class NetworkFileIOManager : public Manager<NetworkFileIOManager> {
public:
    using Bytes = FileMemoryCacheManager::Bytes;
    using Callback = std::function<void(bool success, const Bytes& bytes, int status)>;

    // Runs `callback` once: inside this call, with status 0, if the file is in memory; otherwise later. Once the subscription has
    // ended, `callback` doesn't run any more, but the file is still cached.
    [[nodiscard]] Subscription GetFileBytesWithUrl(const std::string& url, Callback callback);
    // The file if it is in memory; otherwise null, and the file is being fetched.
    Bytes GetFileBytesWithUrl(const std::string& url);

private:
    using Waiting = Signal<bool, const Bytes&, int>;
    std::unordered_map<std::string, Waiting> downloadingActions;   // callbacks for the files being fetched, by cache key
};
