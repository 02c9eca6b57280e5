// Everything that runs for a limited time: activities, sales, offers and announcements. Each is a file in the folder of its kind, and can
// be added or changed while the server runs. server/seasons/activities/fund.json:
//
//     {
//     "type": "OPS_EVENT_TYPE_THANKS_GIVING_FUND",
//     "run": "7d", "reward": "7d", "pause": "14d",      how long it runs, how long rewards can be claimed, the gap before the next run
//     "wait": "14d",                                    before the first run; without it, that starts at once
//     "bundles": ["ui/activityfund"],                   to be downloaded from the content; not those that every player has
//     "config": { ... }                                 its own tables; several, [{ ... }, { ... }], take turns, a new one first
//     }
//
// Times without a "d" are seconds. The folders are: activities; gems (the store's discounts); sales and offers, whose "config" lists what
// they sell; news, whose "config" is an Announcement of proto/others.proto; league (see League.h); mails (see answers/Mail.cpp). An
// activity may also have a "subType" of letters and digits, which becomes part of its folder's name.
//
// "configs" beside them has no time limit: it holds what the game requests by name, such as "common". Texts there that begin with "/" are
// addresses on this server, as in news: "/pictures/whale.png" is made from pictures/whale.svg.
//
// Seasons with a "wait" take turns, each on its own days, no matter when the server is started. If run, reward and pause of two in a folder
// add up to the same, they overlap only if their waits say so; a new one is given a free time among the others. All sales here do this: the
// small ones share every two weeks, the fund and the discount every four. If the sum is whole weeks, "wait" counts from a Monday, so that a
// season always begins on the same weekday.
//
// "ended": true ends a season early. The game learns of changes, even to a bundle, when the player next enters the lobby, but asks no more
// often than its table "global" allows (SeverActivityDataFetchCD).
#pragma once

#include "server/Answer.h"

// One run of a season's file. Each run has its own number.
struct Season {
    static constexpr const char* Folder = "seasons";
    uint64_t id = 0;
    std::string name;                  // of the file: "activities/fund"
    uint64_t begin = 0;                // milliseconds since 1970
    uint64_t midnight = 0;             // the player's last one before `begin`; 0 if an earlier server added it
    std::string text;                  // digest of the file and its bundles
    int changes = 0;                   // number of changes to them since the run began
    uint64_t number = 0;               // the id that games know it by; older files only have `id`
    size_t turn = 0;                   // which of several "config"s it has, even if others are added while it runs
    ColumnList Columns() const;
};

struct RunningSeason {
    std::string id;
    uint64_t start = 0, end = 0, rewardEnd = 0;
    std::vector<std::string> resources;   // addresses under which the game downloads the bundles
    JsonDocument file;
    Json config;                          // in `file`; of several, that of this run
    std::string name;                     // of the file: "activities/fund"
    uint64_t midnight = 0;                // see Season
};
// The seasons of a kind that are running or whose rewards can still be claimed.
std::vector<RunningSeason> FindSeasons(Visit& visit, const std::string& kind);
// For kinds whose "config" is the message itself. Returns false if it can't be read, and logs that; other seasons go on.
bool ReadConfig(const RunningSeason& season, google::protobuf::Message& sent);

// Path of the bundle that a season's download address stands for: "activities/7/ui_activityfund_7_<md5>.ab". Empty if there is none.
std::string FindSeasonBundle(const std::string& content, std::string_view address);
