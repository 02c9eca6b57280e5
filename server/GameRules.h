// The game server's part: who asks, what is kept, and the answers that are found for the requests. Knows nothing of HTTP.
#pragma once

#include "proto/Routes.h"
#include "server/ServerSettings.h"
#include "server/Stores.h"

// A result code with the reply's bytes.
struct GameReply {
    int error = 0;
    std::string message;
};

class GameRules {
public:
    GameRules(std::string folder, ServerSettings settings);

    GameReply Answer(const APIEntry& route, const std::string& message, std::string_view token, uint64_t now);

    Stores stores;
    ServerSettings settings;
    std::map<const APIEntry*, std::string> fixed;   // replies that are given in place of what would be answered
};
