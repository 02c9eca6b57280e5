// The weekly competition of the guilds (server/seasons/league). Each guild competes with those of the town and of other players; in higher
// tiers, guilds without players score more. What made-up people win is computed from the time that has passed, so it is right even if no
// request came for long.
#pragma once

#include "server/Guild.h"

struct League {
    static constexpr const char* Folder = "leagues";
    uint64_t id = 0;
    int season = 0;   // id of its season; 0 before the first league
    uint64_t begin = 0, end = 0, next = 0;
    uint64_t midnight = 0;   // the player's last one before `begin`; days count from there, wherever the player travels
    int round = 0;       // selects the task
    bool over = false;   // the guilds have changed tiers
    bool luck = false;   // guilds have good and bad weeks; not if an earlier server began it
    ColumnList Columns() const;

    Tessaly::Network::API::Protocol::GuildTaskType Task() const;
    bool Runs(uint64_t now) const { return season && now < end; }
    int TierOf(const Guild& guild) const { return over ? guild.tier - guild.change : guild.tier; }   // in which it played this league
};

struct LeaguePlace {
    const Guild* guild;
    uint32_t points;
};

// A guild's place in the running league, as its members speak of it.
struct Standing {
    const char* say = "";           // kind of line in server/people/lines.json: "leads", "chases", or "sinks" if it would fall now
    size_t place = 0;               // from 1
    const Guild* rival = nullptr;   // the next one ahead; for the first guild the next one behind, for one that sinks the last that stays
    uint32_t gap = 0;               // points needed to pass the rival, or ahead of it
};

// The current league, or the last one until the next begins, after ending or starting any that is due. Null if none was ever planned.
League* FindLeague(Visit& visit);
// The guilds that this one competes with, itself included, best first. After the league's end this is its final result.
std::vector<LeaguePlace> FindPlaces(Visit& visit, const Guild& guild, const League& league);
uint32_t PointsOf(const Visit& visit, const GuildMember& member, const League& league);
uint32_t PointsOf(const Visit& visit, const Guild& guild, const League& league);
// How many guilds rise, stay and fall, in this order.
std::array<int, 3> LeagueZones(int tier, size_t guilds);
// None while no league runs, or before any guild has won anything.
std::optional<Standing> FindStanding(Visit& visit, const Guild& guild);
