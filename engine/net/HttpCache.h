// Small files from other servers, mostly pictures, kept on disk for some days so that the next start has them at once.
#pragma once

#include "engine/net/Http.h"

class HttpCache : public Service<HttpCache> {
public:
    static constexpr int64_t maxSize = 100 << 20;                    // bytes of all files together
    static constexpr int64_t maxAge = 7LL * 24 * 60 * 60 * 1000;     // milliseconds

    HttpCache();   // deletes files that are too old, then the oldest until the rest fits

    // Like Http::Send, but reads the file from disk if it is there. Only complete 2xx replies are kept. Plain http is allowed, since
    // neither pictures nor requests contain secrets.
    Ref<HttpCall> Get(Object& owner, const std::string& url, Http::Handler handler);

private:
    std::string folder;
};
