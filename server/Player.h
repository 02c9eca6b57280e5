// What the server knows about a player.
#pragma once

#include "proto/gift.pb.h"
#include "proto/mail.pb.h"
#include "proto/user_complain.pb.h"
#include "server/StoredProfile.h"
#include "server/Stores.h"

// Somebody who came through the player's invitation.
struct Invited {
    uint64_t id = 0;
    uint64_t since = 0;
    bool finished = false;     // has played far enough
    ColumnList Columns() const;
};

struct Player {
    static constexpr const char* Folder = "players";
    uint64_t id = 0;
    uint64_t logins = 0;                  // number of logins; each token contains that of its login
    std::string secret;                   // part of each token, so that an earlier player's tokens don't fit a new one with the same id
    std::vector<std::string> devices;     // devices whose last login was as this player; each belongs to one player
    std::string facebookId;
    std::string appleId;
    std::vector<std::string> groups;      // A/B test groups; login reports the first one
    uint64_t iapTotal = 0;                // spent in total, in US cents
    uint64_t lastRequest = 0;             // milliseconds since 1970, accurate to five minutes
    uint64_t lastVisit = 0;               // end of the previous visit, in the same unit
    std::optional<StoredProfile> profile;
    std::vector<Tessaly::Network::API::Protocol::Mail> mails;
    uint64_t since = 0;                   // when the player first asked for letters; their days count from here
    OrderedMap<std::string, uint64_t> letters;   // when each was sent, by name: "day/week1"
    OrderedMap<std::string, uint64_t> coupons;   // when each was claimed
    std::vector<Tessaly::Network::API::Protocol::Gift> gifts;   // of energy, sent and received
    std::vector<Tessaly::Network::API::Protocol::UserComplainMessage> support;   // the player's conversation with support
    bool supportAnswered = false;         // support has replied, and the player hasn't read it yet
    std::vector<Invited> invited;
    ColumnList Columns() const;

    void NoteRequest(uint64_t now);       // after half an hour without one, a new visit begins
    // No device plays as this player any more, and no linked account could bring them back.
    bool IsAbandoned() const { return devices.empty() && facebookId.empty() && appleId.empty(); }
};

// "t-5-2-8f3c...": given to player 5 at their second login. Stays valid when the server restarts, and cannot be guessed.
std::string TokenOf(Player& player, char kind);
Player* FindByToken(Store<Player>& players, std::string_view token, char kind, bool newestOnly);
