// The game server's logic: finds the player behind a request, runs its answer and saves the changes. Knows nothing of HTTP.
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
    std::map<const APIEntry*, std::string> fixedReplies;   // replies that a test has set in place of the real answers
};
