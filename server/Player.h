// Somebody who plays on this server.
#pragma once

#include "proto/gift.pb.h"
#include "proto/mail.pb.h"
#include "proto/user_complain.pb.h"
#include "server/StoredProfile.h"
#include "server/Stores.h"

// Somebody who came by the player's invitation.
struct Invited {
    uint64_t id = 0;
    uint64_t since = 0;
    bool finished = false;     // has come far enough
    ColumnList Columns() const;
};

struct Player {
    static constexpr const char* Folder = "players";
    uint64_t id = 0;
    uint64_t logins = 0;                  // a token says which login gave it
    std::string secret;                   // and knows this; a player who gets the number of an old one has another
    std::vector<std::string> devices;     // their last login was as this player; a device belongs to one at a time
    std::string facebookId;
    std::string appleId;
    std::vector<std::string> groups;      // that try something out; the first is his own one
    uint64_t iapTotal = 0;                // what he has paid, in US cents
    uint64_t lastRequest = 0;             // UTC milliseconds, to five minutes
    uint64_t lastVisit = 0;               // the end of the one before this
    std::optional<StoredProfile> profile;
    std::vector<Tessaly::Network::API::Protocol::Mail> mails;
    uint64_t since = 0;                   // his first letters came then
    OrderedMap<std::string, uint64_t> letters;   // when each was written to him, by name: "day/week1"
    OrderedMap<std::string, uint64_t> coupons;   // when he had each
    std::vector<Tessaly::Network::API::Protocol::Gift> gifts;   // of energy, from him and to him
    std::vector<Tessaly::Network::API::Protocol::UserComplainMessage> support;   // his talk with it
    bool supportAnswered = false;         // and he has not read it yet
    std::vector<Invited> invited;
    ColumnList Columns() const;

    void Seen(uint64_t now);              // he has asked for something; a visit begins after half an hour without a word
    // He plays on under another number. Who has an account can still come back as this one.
    bool HasGone() const { return devices.empty() && facebookId.empty() && appleId.empty(); }
};

// "t-5-2-8f3c...": given to player 5 at the second login. So tokens outlive the server, and nobody can make them up.
std::string TokenOf(Player& player, char kind);
Player* FindByToken(Store<Player>& players, std::string_view token, char kind, bool newestOnly);
