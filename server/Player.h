// Somebody who plays on this server.
#pragma once

#include "proto/mail.pb.h"
#include "server/Stores.h"

// A whole save, as its player's device sent it.
struct StoredProfile {
    uint64_t version = 0;
    bool force = false;        // wins a conflict without asking the player
    std::string json;
    ColumnList Columns() const;
};

// One level's help by somebody who has answered a call.
struct HelperChef {
    std::string id, name, look;
    ColumnList Columns() const;
};

// What guilds and their members know of him.
struct TownLife {
    static constexpr size_t MostChefs = 20;   // as the game shows
    uint64_t opened = 0;                  // since when he can be in a guild
    uint64_t left = 0;                    // the last one
    uint64_t invitedBy = 0;               // a guild whose leader waits for his answer
    std::string refused;                  // the day on which he last said no to the town
    uint32_t helped = 0, likes = 0;       // by others
    std::vector<HelperChef> chefs;
    ColumnList Columns() const;
};

struct Player {
    static constexpr const char* Folder = "players";
    uint64_t id = 0;
    uint64_t logins = 0;                  // a token says which login gave it
    std::vector<std::string> devices;     // their last login was as this player; a device belongs to one at a time
    std::string facebookId;
    std::string appleId;
    std::vector<std::string> groups;      // that try something out; the first is his own one
    uint64_t iapTotal = 0;                // what he has paid, in US cents
    uint64_t lastRequest = 0;             // UTC milliseconds, to five minutes
    uint64_t lastVisit = 0;               // the end of the one before this
    std::optional<StoredProfile> profile;
    std::vector<Tessaly::Network::API::Protocol::Mail> mails;
    TownLife town;
    ColumnList Columns() const;

    void Seen(uint64_t now);              // he has asked for something; a visit begins after half an hour without a word
};

// By "t-5-2" or "r-5-2": given to player 5 at the second login. So tokens outlive the server.
Player* FindByToken(Store<Player>& players, std::string_view token, char kind, bool newestOnly);
