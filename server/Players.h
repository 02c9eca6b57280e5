// Everybody who plays on this server.
#pragma once

#include "engine/data/Columns.h"

#include <cstdint>
#include <list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A whole save, as its player's device sent it.
struct StoredProfile {
    uint64_t version = 0;
    bool force = false;        // wins a conflict without asking the player
    std::string json;
    ColumnList Columns() const;
};

struct Player {
    uint64_t id = 0;
    uint64_t logins = 0;                  // a token says which login gave it
    std::vector<std::string> devices;     // their last login was as this player
    std::string facebookId;
    std::string appleId;
    std::optional<StoredProfile> profile;
    ColumnList Columns() const;
};

// Each player is a file of its own, named by the player's number, that a person can read and mend. The addresses stay valid.
class Players {
public:
    explicit Players(std::string folder);   // without one, players live as long as this

    Player* Find(uint64_t id);
    Player* FindByDevice(std::string_view device);
    // By one of the linked accounts: Find(&Player::facebookId, "1001").
    Player* Find(std::string Player::*link, std::string_view id);
    // By "t-5-2" or "r-5-2": given to player 5 at the second login. So tokens outlive the server.
    Player* FindByToken(std::string_view token, char kind, bool newestOnly);
    Player& Add();

    // A device belongs to one player at a time.
    void GiveDevice(Player& player, const std::string& device);
    void Save(const Player& player) const;

private:
    template <class Is>
    Player* First(Is is);

    std::string folder;
    std::list<Player> players;
};
