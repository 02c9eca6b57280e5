// The server's settings, which no request can change.
#pragma once

#include "server/People.h"

#include <map>

// An account of the made-up social network.
struct SocialAccount {
    std::string id, name, email;
    std::string token;                              // to sign in with; empty: nobody can, and the server plays this person
    std::vector<std::string> friends;               // their ids
    ColumnList Columns() const;
};

struct ServerSettings {
    std::string secret;                             // encryption key, shared with the game
    std::vector<SocialAccount> accounts;
    std::string content, seasons;                   // folders of the downloads, and of what runs for a limited time (Seasons.h)
    People::Tables people;                          // the made-up people
    std::string folders;                            // where everything about the player is kept, one a line
    std::string address;                            // the server's own
    std::map<std::string, std::string> configs;     // JSON texts that the game requests by name: "common", ...
    std::string shares;                             // folder of the pictures that players share; empty: none are accepted
    std::string events;                             // log file of the events that games report; empty: none is written
    bool utc = false;                               // local time is UTC
    bool developers = false;                        // allows requests that only developers may send
    bool oneSession = false;                        // a login ends the player's earlier sessions

    // FindAccount(&SocialAccount::token, "dev-1001"). Null if there is none.
    const SocialAccount* FindAccount(std::string SocialAccount::*key, std::string_view value) const;
};

std::vector<SocialAccount> ReadAccounts(const std::string& path);
