// Fetches small files of other servers, pictures above all. What came once is answered from memory, or from the disk for a week.
// Pictures among them are read with Pixels::DecodeForeign.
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

    // Answered once: inside this call when the file is in memory, with status 0; else later. The answer is not given any more
    // when the subscription has ended, but the file still comes into memory.
    [[nodiscard]] Subscription GetFileBytesWithUrl(const std::string& url, Callback callback);
    // The bytes when they are in memory; else none, and they are on their way there.
    Bytes GetFileBytesWithUrl(const std::string& url);

private:
    using Waiting = Signal<bool, const Bytes&, int>;
    std::unordered_map<std::string, Waiting> downloadingActions;   // by the keys of the files that are on their way
};
