#include "server/League.h"

#include "server/Chance.h"
#include "server/PlayerCard.h"
#include "server/Seasons.h"

using namespace Tessaly::Network::API::Protocol;

COLUMNS(League, id, season, begin, end, midnight, next, round, over, luck)

struct LeagueTask {
    GuildTaskType type;
    float level;   // what a made-up member adds per level won, on average
};
static constexpr LeagueTask tasks[]{{PASS_COUNT, 1},  {SERVE_DISHES_COUNT, 20}, {SATISFIED_COUNT, 11},       {SNACK_COUNT, 5},
                                    {DRINK_COUNT, 6}, {CUSTOMER_COUNT, 13},     {PASS_WITH_HELP_COUNT, 0.5f}};

static const LeagueTask& TaskOf(const League& league) { return tasks[static_cast<size_t>(league.round) % std::size(tasks)]; }
GuildTaskType League::Task() const { return TaskOf(*this).type; }

// ---- Points

// In a league that an earlier server began, members win levels day and night, and as many as their `wins` were then. Otherwise the points
// would jump in the middle of the week.
static uint32_t PointsWonEvenly(const Visit& visit, const GuildMember& member, const League& league, float days) {
    uint64_t home = People::GuildOf(member.uid);
    const People::Guild* town = People::FindGuild(visit.settings.people, static_cast<int>(home));
    float strength = town ? static_cast<float>(town->strength) : 0;
    float wins = FindMadeUp(visit, member.uid)->wins * (town ? (6 + 2.4f * strength) / (12 + 1.4f * strength) : home ? 1 : 2);
    return static_cast<uint32_t>(std::lround(wins * days * TaskOf(league).level));
}

// Each made-up member wins their levels at hours when they are online. All people of a guild have a better or worse week together, so that
// it isn't always the same guild that wins.
static uint32_t PointsWon(const Visit& visit, const GuildMember& member, const League& league) {
    const People::Member* who = FindMadeUp(visit, member.uid);
    uint64_t begin = std::max(league.begin, member.since), end = std::min(visit.now, league.end);
    if (!who || begin >= end) return 0;
    if (!league.luck) return PointsWonEvenly(visit, member, league, static_cast<float>(end - begin) / static_cast<float>(day));
    const std::vector<int> hours = HoursOf(who->online);
    if (hours.empty()) return 0;

    constexpr uint64_t mostLevels = 6;   // a day
    auto season = static_cast<uint64_t>(league.season);
    double week = 0.6 + 0.8 * Chance({People::GuildOf(member.uid), season, 0});
    uint32_t points = 0;
    uint64_t midnight = league.midnight ? league.midnight : visit.Midnight(league.begin);
    for (uint64_t today = 0; midnight + today * day < end; ++today)
        for (uint64_t level = 0; level < mostLevels; ++level) {
            auto draw = [&](uint64_t what) { return Chance({member.uid, season, today, level, what, 0}); };
            if (draw(0) * mostLevels >= who->wins * week) continue;
            double at = hours[static_cast<size_t>(draw(1) * static_cast<double>(hours.size()))] + draw(2);
            uint64_t won = midnight + today * day + static_cast<uint64_t>(at * hour);
            if (won < begin || won >= end) continue;
            float worth = TaskOf(league).level;
            points += worth > 1 ? static_cast<uint32_t>(std::lround(worth * (0.7 + 0.6 * draw(3)))) : draw(3) < worth;
        }
    return points;
}

uint32_t PointsOf(const Visit& visit, const GuildMember& member, const League& league) {
    return member.points + PointsWon(visit, member, league);
}

uint32_t PointsOf(const Visit& visit, const Guild& guild, const League& league) {
    uint32_t points = guild.left;
    for (const GuildMember& member : guild.members) points += PointsOf(visit, member, league);
    return points;
}

std::array<int, 3> LeagueZones(int tier, size_t guilds) {
    int all = static_cast<int>(guilds), few = std::min(3, all / 3);
    int rise = tier < IMPERIAL ? few : 0;
    int fall = tier > WOOD ? few : 0;
    return {rise, all - rise - fall, fall};
}

// The language of the guilds it competes with: its own if it has only one, otherwise that of its first player, or else English.
static std::string LocaleOf(Visit& visit, const Guild& guild) {
    const People::Guild* town = People::FindGuild(visit.settings.people, guild.town);
    if (town && town->name.Size() == 1) return town->name.begin()->first;
    for (const GuildMember& member : guild.members)
        if (const Player* player = FindPlayer(visit, member.uid)) return LocaleOf(*player);
    return "en";
}

std::vector<LeaguePlace> FindPlaces(Visit& visit, const Guild& guild, const League& league) {
    std::string locale = LocaleOf(visit, guild);
    int tier = league.TierOf(guild);
    std::vector<LeaguePlace> places;
    for (const Guild& each : Guilds(visit)) {
        if (each.members.empty() || !IsShownIn(visit, each, locale)) continue;
        float points = static_cast<float>(PointsOf(visit, each, league));
        float better = league.luck ? 0.1f : 0.15f;
        if (!HasPlayers(visit, each)) points *= 1 + better * static_cast<float>(tier);   // the town's guilds are better in higher tiers
        places.push_back({&each, static_cast<uint32_t>(points)});
    }
    std::ranges::stable_sort(places, std::greater(), &LeaguePlace::points);
    return places;
}

std::optional<Standing> FindStanding(Visit& visit, const Guild& guild) {
    const League* league = FindLeague(visit);
    if (!league || !league->Runs(visit.now)) return std::nullopt;
    std::vector<LeaguePlace> places = FindPlaces(visit, guild, *league);
    auto own = static_cast<size_t>(std::ranges::find(places, &guild, &LeaguePlace::guild) - places.begin());
    if (places.size() < 2 || own == places.size() || !places[0].points) return std::nullopt;
    auto [rise, stay, fall] = LeagueZones(guild.tier, places.size());
    auto safe = static_cast<size_t>(rise + stay);
    if (!own) return Standing{"leads", 1, places[1].guild, std::max(1u, places[0].points - places[1].points)};
    const LeaguePlace& rival = places[std::min(own, safe) - 1];
    return Standing{own < safe ? "chases" : "sinks", own + 1, rival.guild, rival.points - places[own].points + 1};
}

// ---- End and beginning

// Whether one of the guild's players was there during the league. If a request after its end is what ends it, the visit before counts.
static bool TookPart(const Visit& visit, const Guild& guild, const League& league) {
    return std::ranges::any_of(guild.members, [&](const GuildMember& member) {
        const Player* player = FindPlayer(visit, member.uid);
        if (!player) return false;
        uint64_t seen = player->lastRequest < league.end ? player->lastRequest : player->lastVisit;
        return std::max(seen, member.reported) + 5 * minute > league.begin;   // visits are only recorded every five minutes
    });
}

static void End(Visit& visit, League& league) {
    Visit then = visit;
    then.now = league.end;
    std::vector<std::pair<uint64_t, int>> changes;   // computed for all guilds before any changes its tier
    for (const Guild& guild : Guilds(visit)) {
        if (!guild.joined || !HasPlayers(visit, guild)) continue;
        auto places = FindPlaces(then, guild, league);
        auto place = std::ranges::find(places, &guild, &LeaguePlace::guild) - places.begin();
        auto [rise, stay, fall] = LeagueZones(guild.tier, places.size());
        bool away = !TookPart(visit, guild, league);         // a guild whose players were away keeps its tier
        changes.emplace_back(guild.id, away || (place >= rise && place < rise + stay) ? 0 : place < rise ? 1 : -1);
    }
    for (auto [id, change] : changes) {
        Guild& guild = *Guilds(visit).Find(id);
        guild.tier += change;
        guild.change = change;
        guild.news = change > 0 ? "leagueUp" : change < 0 ? "leagueDown" : "leagueStay";
        for (const GuildMember& member : guild.members) {
            const Player* player = member.since < league.end ? FindPlayer(visit, member.uid) : nullptr;
            if (!player) continue;
            auto& rewards = GuildDataOf(visit, *player).rewards;
            if (rewards.size() >= PlayerGuildData::MostRewards) rewards.erase(rewards.begin());
            rewards.push_back({.league = league.season, .tier = guild.tier - change, .change = change});
        }
    }
    league.over = true;
}

static void Begin(Visit& visit, League& league, const RunningSeason& season, int id) {
    league.round += league.season ? 1 : 0;
    league.season = id;
    league.begin = std::max(season.start, league.end <= visit.now ? league.end : 0);   // a later end is from a clock that was ahead
    league.midnight = visit.Midnight(league.begin);
    league.over = false;
    league.luck = true;
    std::vector<uint64_t> played;
    for (const Guild& guild : Guilds(visit))
        if (guild.left || std::ranges::any_of(guild.members, [](const GuildMember& member) { return member.points > 0; }))
            played.push_back(guild.id);
    for (uint64_t each : played) {
        Guild& guild = *Guilds(visit).Find(each);
        guild.left = 0;
        for (GuildMember& member : guild.members) member.points = 0;
    }
}

// When a league begins whose season is only planned, as on a server that was first started on a Monday. 0: none is.
static uint64_t FindPlannedStart(Visit& visit) {
    uint64_t start = 0;
    for (const Season& each : visit.stores.Of<Season>())
        if (each.name.starts_with("league/") && each.begin > visit.now && (!start || each.begin < start)) start = each.begin;
    return start;
}

League* FindLeague(Visit& visit) {
    auto& all = visit.stores.Of<League>();
    std::vector<RunningSeason> seasons = FindSeasons(visit, "league");
    League* league = all.First([](const League&) { return true; });
    if (league && league->season && !league->over && visit.now >= league->end) End(visit, *league);
    if (seasons.empty()) {
        uint64_t planned = FindPlannedStart(visit);
        if (planned && !league) league = &all.Add();
        if (planned) league->next = planned;
        return league;
    }
    if (!league) league = &all.Add();
    const RunningSeason& season = seasons.front();
    int id = std::atoi(season.id.c_str());
    // An earlier server's leagues began on any day. The last of them goes on to its end. If another has begun meanwhile, the guilds enter it
    // then, unless half of it is over.
    uint64_t middle = season.start + (season.end - season.start) / 2;
    // One that began while the clock was some hours ahead stays, too: the last one would be played and decided a second time.
    bool goesOn = league->begin <= visit.now + day && (visit.now < league->end || middle < league->end);
    if (league->season != id && !goesOn) Begin(visit, *league, season, id);
    if (league->season == id && !league->over) league->end = season.end;
    league->next = season.rewardEnd;
    return league;
}
