// What the game server answers: sessions, linked accounts, profiles. Knows messages, but nothing of HTTP.
#pragma once

#include "server/Players.h"

#include <functional>
#include <map>

// A result code with the reply's bytes.
struct GameReply {
    int error = 0;
    std::string message;
};

// An account of the social network, as its sign-in on this machine hands it out.
struct SocialAccount {
    std::string id, name, email;
    std::string token;
    ColumnList Columns() const;
};

class GameRules {
public:
    GameRules(std::string folder, std::string secret, std::vector<SocialAccount> accounts);

    // `route` is method and path, as "PUT /api/profile"; `message` the request's bytes.
    GameReply Answer(const std::string& route, const std::string& message, std::string_view token);

    Players players;
    std::map<std::string, std::string> configs;     // what "/client_config" answers, as JSON by name
    std::map<std::string, std::string> answers;     // by route, in place of what would be answered
    bool oneSession = false;                        // a login ends the player's earlier sessions
    std::function<uint64_t()> now;                  // UTC in milliseconds

private:
    using Handler = std::function<GameReply(const std::string& message, Player* player)>;
    template <class Request, class Do>
    void On(const char* route, Do run);

    GameReply LogIn(Player& player, const std::string& device);
    const SocialAccount* Account(std::string SocialAccount::*key, std::string_view value) const;
    Player& PlayerOf(const SocialAccount& account, std::string Player::*link, const std::string& device);
    bool Link(Player& player, std::string Player::*link, const std::string& id);   // false: it is another player's

    void AddAccountRoutes();
    void AddProfileRoutes();

    std::string secret;
    std::vector<SocialAccount> accounts;
    std::map<std::string, Handler> handlers;
};
