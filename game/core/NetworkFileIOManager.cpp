#include "game/core/NetworkFileIOManager.h"

#include "engine/core/Log.h"
#include "engine/data/Digests.h"
#include "engine/net/HttpCache.h"

Subscription NetworkFileIOManager::GetFileBytesWithUrl(const std::string& url, Callback callback) {
    std::string key = Md5Of(url);
    if (Bytes bytes = FileMemoryCacheManager::Instance().GetDataFromMemoryCache(key)) {
        callback(true, bytes, 0);
        return {};
    }
    auto [waiting, first] = downloadingActions.try_emplace(key);
    Subscription subscription = waiting->second.Add(std::move(callback));
    if (first) {
        HttpCache::Instance().Get(*this, url, [this, key](HttpReply reply) {
            // Removed before the callbacks run: they may request the same file again.
            Waiting waits = std::move(downloadingActions.extract(key).mapped());
            bool success = reply.Ok();
            if (!success) Log::Warning("a file was not fetched: status {} {}", reply.status, reply.error);
            auto bytes = std::make_shared<const std::string>(std::move(reply.body));
            if (success) FileMemoryCacheManager::Instance().AddDataToMemoryCache(key, bytes);
            waits(success, bytes, reply.status);
        });
    }
    return subscription;
}

NetworkFileIOManager::Bytes NetworkFileIOManager::GetFileBytesWithUrl(const std::string& url) {
    Bytes known = FileMemoryCacheManager::Instance().GetDataFromMemoryCache(Md5Of(url));
    if (!known) GetFileBytesWithUrl(url, Callback()).End();
    return known;
}
