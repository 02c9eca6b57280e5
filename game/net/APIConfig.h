// Where the requests go on the game server.
#pragma once

#include <string_view>

struct APIEntry {
    std::string_view uri;
    std::string_view method = "POST";   // only told to the server: every request travels as a POST
    int timeout = 10;                   // seconds, unless the settings give more
    bool gzip = false;                  // a long message is packed
    bool ignoreAuth = false;            // needs no login
};

class APIConfig {
public:
    // By the name of the request's message, such as "CGetProfile"; null when it has no route.
    static const APIEntry* Find(std::string_view request);
};
