// What runs for a time: activities, sales, offers and announcements. Each is a file that anybody may add and change while the server
// runs, in a folder named like its kind. server/seasons/activities/fund.json:
//
//     {
//     "type": "OPS_EVENT_TYPE_THANKS_GIVING_FUND",
//     "run": "7d", "reward": "7d", "pause": "14d",      until it ends, until its rewards are gone, until it begins anew; numbers are seconds
//     "wait": "14d",                                    until the first time. Without it, that begins at once
//     "bundles": ["ui/activityfund"],                   of the content, to be downloaded; not needed for what every player has
//     "config": { ... }                                 its own tables
//     }
//
// Folders: activities; gems, the store's discounts; sales and offers, whose "config" lists what they sell; news, whose "config" is an
// Announcement of proto/others.proto; league, see League.h; mails, see answers/Mail.cpp. An activity may also have a "subType", letters
// and digits, which becomes part of its folder.
//
// Beside them lie "configs", which hold at any time: what the game asks for by name, such as "common". Their texts that begin
// with "/" are addresses of this server, as in news: "/pictures/whale.png" is made from pictures/whale.svg.
//
// Seasons that say how long they "wait" take turns: each keeps to its days, whenever the server is asked. With the same run, reward
// and pause, and other waits, no two of them meet; a new one finds its place among them, however long they have run. So do all sales
// here: the small ones have their days in every two weeks, the fund and the discount their week in every four. Where run, reward and
// pause make whole weeks, they wait from a Monday on: each then keeps to its weekday, on every server.
//
// "ended": true ends it early. The game hears of changes, also of a bundle's, when the player next comes to the lobby, if the last time
// is long enough ago; its table "global" says how long that is (ServerActivityDataFetchCD).
#pragma once

#include "server/Answer.h"

// One time that a file is played; the next one gets another number.
struct Season {
    static constexpr const char* Folder = "seasons";
    uint64_t id = 0;
    std::string name;                  // of the file: "activities/fund"
    uint64_t begin = 0;                // milliseconds since 1970
    std::string text;                  // the digest of its file and its bundles
    int changes = 0;                   // of them, since it has begun
    uint64_t number = 0;               // by which games know it; in older files the id
    ColumnList Columns() const;
};

struct RunningSeason {
    std::string id;
    uint64_t start = 0, end = 0, rewardEnd = 0;
    std::vector<std::string> resources;   // as the game asks for them
    JsonDocument file;
    std::string name;                     // the file's: "activities/fund"
};
// Those that run, or whose rewards can be claimed.
std::vector<RunningSeason> FindSeasons(Visit& visit, const std::string& kind);
// For those whose "config" is the message itself. False, after a log line, when it cannot be read: that leaves the others alone.
bool ReadConfig(const RunningSeason& season, google::protobuf::Message& sent);

// The content's bundle behind the address of one that belongs to a season: "activities/7/ui_activityfund_7_<md5>.ab".
std::string FindSeasonBundle(const std::string& content, std::string_view address);
