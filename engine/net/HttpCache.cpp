/*
 * Stores replies as files named by the MD5 of their address: the constructor thins out the folder,
 * then Get answers from it or fetches and stores.
 */
#include "engine/net/HttpCache.h"

#include "engine/core/Clock.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"

HttpCache::HttpCache() : folder(Files::CacheFolder() + "/http") {
    Files::MakeFolders(folder);
    std::vector<FileEntry> files = Files::List(folder);
    std::sort(files.begin(), files.end(), [](auto& a, auto& b) { return a.time > b.time; });
    int64_t now = Clock::Instance().UtcNow(), size = 0;
    // Newest first, and deleted files still count: of 60, 50 and 10 MB only the first stays.
    for (const FileEntry& file : files) {
        size += file.size;
        if (now - file.time > maxAge || size > maxSize) Files::Delete(folder + "/" + file.name);
    }
}

Ref<HttpCall> HttpCache::Get(Object& owner, const std::string& url, Http::Handler handler) {
    std::string path = folder + "/" + Md5Of(url);
    bool kept = Files::Size(path).value_or(0) > 0;   // a loss of power can leave it empty
    if (kept) return Http::Instance().Read(owner, path, std::move(handler));
    // The handler hears of failures, too, but these leave no file, so the next Get asks again.
    auto keep = [path, handler = std::move(handler)](HttpReply reply) {
        if (reply.Ok()) Files::Replace(path, reply.body);
        if (handler) handler(std::move(reply));
    };
    return Http::Instance().Send(owner, {.url = url, .plain = true, .maxSize = 16 << 20}, std::move(keep));
}
