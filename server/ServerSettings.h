// What the server goes by and no request changes.
#pragma once

#include "server/People.h"

#include <map>

// An account of the social network, as its sign-in on this machine hands it out.
struct SocialAccount {
    std::string id, name, email;
    std::string token;                              // empty: nobody signs in with it; the server plays who has it
    std::vector<std::string> friends;               // by id
    ColumnList Columns() const;
};

struct ServerSettings {
    std::string secret;                             // shared with the game
    std::vector<SocialAccount> accounts;
    std::string content, seasons;                   // folders: what can be downloaded, and what runs for a time (Seasons.h)
    People::Tables people;                          // whom the server plays
    std::string address;                            // the server's own
    std::map<std::string, std::string> configs;     // JSON texts that the game asks for by name: "common", ...
    std::string shares;                             // folder of the pictures that players share; none without a name
    std::string events;                             // file that grows by what the games report; none without a name
    bool utc = false;                               // it is as late here as in Greenwich
    bool developers = false;                        // who develops the game asks for things that nobody else gets
    bool oneSession = false;                        // a login ends the player's earlier sessions

    // FindAccount(&SocialAccount::token, "dev-1001"); null when there is none.
    const SocialAccount* FindAccount(std::string SocialAccount::*key, std::string_view value) const;
};

std::vector<SocialAccount> ReadAccounts(const std::string& path);
