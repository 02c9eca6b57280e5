// The week in which the guilds compete (server/seasons/league). Each guild meets those of the town in its own league, and made-up people
// win more levels in a higher one. What they have won is reckoned from the time that has passed, so it is right after any absence.
#pragma once

#include "server/Guild.h"

struct League {
    static constexpr const char* Folder = "leagues";
    uint64_t id = 0;
    int season = 0;   // 0 before the first one
    uint64_t begin = 0, end = 0, next = 0;
    int round = 0;       // says which task it is
    bool over = false;   // the guilds have risen and fallen
    ColumnList Columns() const;

    Tessaly::Network::API::Protocol::GuildTaskType Task() const;
    bool Runs(uint64_t now) const { return season && now < end; }
    int TierOf(const Guild& guild) const { return over ? guild.tier - guild.change : guild.tier; }   // in which it played
};

struct LeaguePlace {
    const Guild* guild;
    uint32_t points;
};

// The present one, or the last one until the next begins; what is due has happened. Null without any.
League* FindLeague(Visit& visit);
// The guilds that this one competes with, and itself: the first one leads. After the end, how it ended.
std::vector<LeaguePlace> FindPlaces(Visit& visit, const Guild& guild, const League& league);
uint32_t PointsOf(const Visit& visit, const GuildMember& member, const League& league);
uint32_t PointsOf(const Visit& visit, const Guild& guild, const League& league);
// How many rise, stay and fall.
std::array<int, 3> LeagueZones(int tier, size_t guilds);
