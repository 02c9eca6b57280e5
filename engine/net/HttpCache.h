// Small files of other servers, pictures above all, kept on disk for some days so that the next start has them at once.
#pragma once

#include "engine/net/Http.h"

class HttpCache : public Service<HttpCache> {
public:
    static constexpr int64_t maxSize = 100 << 20;                    // bytes of all together
    static constexpr int64_t maxAge = 7LL * 24 * 60 * 60 * 1000;     // milliseconds

    HttpCache();   // clears what is too old, then the oldest until the rest fits

    // Like Http::Send, answered from disk when the file is there. Only complete good replies are kept. Plain http will do:
    // pictures hold no secret, and nothing of ours travels with the question.
    Ref<HttpCall> Get(Object& owner, const std::string& url, Http::Handler handler);

private:
    std::string folder;
};
