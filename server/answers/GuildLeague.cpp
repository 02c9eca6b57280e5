// The guilds' weekly league. Its rules are in server/League.h.
#include "proto/guild_api.pb.h"
#include "server/League.h"
#include "server/PlayerCard.h"

using namespace Tessaly::Network::API::Protocol;

static void Fill(LeagueInfo& info, Visit& visit, const GuildSeat& seat, const League* league) {
    if (!seat || !league) return;   // the empty info is sent all the same, and means that no league is running
    bool runs = league->Runs(visit.now);
    auto seconds = [](uint64_t time) { return (time + 999) / 1000; };   // rounded up: a game that asks again at this time sees the change
    info.set_league_id(runs ? league->season : 0);
    info.set_begin_time(seconds(runs ? league->begin : league->next));
    info.set_end_time(seconds(league->end));
    info.set_task_type(league->Task());
    info.set_joined(seat.guild->joined);
    size_t guilds = FindPlaces(visit, *seat.guild, *league).size();
    for (int count : LeagueZones(league->TierOf(*seat.guild), guilds)) info.add_level_changes(count);
}

ANSWER(GetLeagueInfo) {
    GuildSeat seat = UpdateOwnGuild(visit);
    const League* league = FindLeague(visit);
    Fill(*reply.mutable_info(), visit, seat, league);
    // Tells the game once that a new league has begun, as an open window would still show the last one.
    if (seat && league && league->Runs(visit.now) && std::exchange(seat.member->told, league->season) != league->season)
        reply.mutable_info()->set_trigger(true);
    return SUCCESS;
}

ANSWER(ApplyToJoinLeague) {
    GuildSeat seat = UpdateOwnGuild(visit);
    if (!seat) return GUILD_NO_GUILD_ERROR;
    const League* league = FindLeague(visit);
    if (!league || !league->Runs(visit.now)) return GUILD_NO_LEAGUE_OPEN_ERROR;
    seat.guild->joined = true;
    Fill(*reply.mutable_info(), visit, seat, league);
    return SUCCESS;
}

ANSWER(CommitGuildTask) {
    GuildSeat seat = UpdateOwnGuild(visit);
    if (!seat) return GUILD_NO_GUILD_ERROR;
    const League* league = FindLeague(visit);
    if (!league || !league->Runs(visit.now)) return SUCCESS;
    auto& reports = GuildDataOf(visit, *visit.player).reports;
    if (request.number() && std::ranges::count(reports, request.number())) return SUCCESS;   // sent again because the reply was lost
    if (request.task_type() != league->Task()) return GUILD_INVALID_TASK_TYPE_ERROR;
    int most = league->Task() == PASS_COUNT || league->Task() == PASS_WITH_HELP_COUNT ? 1 : 1000;   // in one level or one tournament game
    if (request.value() < 1 || request.value() > most) return GUILD_INVALID_TASK_VALUE_ERROR;
    // If the clock has been set back since then, the unsigned difference is large and the result counts.
    if (visit.now - seat.member->reported < 5 * second) return GUILD_COMMIT_TASK_TOO_OFTEN_ERROR;
    seat.member->reported = visit.now;
    seat.member->points += static_cast<uint32_t>(request.value());
    if (reports.size() >= PlayerGuildData::MostReports) reports.erase(reports.begin());
    reports.push_back(request.number());
    return SUCCESS;
}

// Players can claim it even after leaving the guild. `gid` is the id of the league; the game knows what the reward is worth.
ANSWER(GetGuildLeagueLevelAward) {
    UpdateOwnGuild(visit);
    std::vector<LeagueReward> listed = RewardsOf(visit, *visit.player);
    auto isAsked = [&](const LeagueReward& each) { return request.gid() == static_cast<uint64_t>(each.league); };
    if (std::ranges::none_of(listed, isAsked)) return GUILD_NO_LEAGUE_AWARD_ERROR;
    LeagueReward& reward = *std::ranges::find_if(GuildDataOf(visit, *visit.player).rewards, isAsked);
    if (!reward.claimedAt) reward.claimedAt = visit.now;
    return SUCCESS;
}

// ---- Rankings

// Both boards list the guilds that the player's guild meets in the league, so that they never contradict each other.
ANSWER(GetGuildLeaderBoard) {
    enum { OwnLeague, Best };
    if (request.board_type() > Best) return PARAMETER_ERROR;
    reply.set_board_type(request.board_type());
    GuildSeat seat = UpdateOwnGuild(visit);
    if (!seat) return GUILD_NO_GUILD_ERROR;
    const League* league = FindLeague(visit);
    if (!league) return SUCCESS;
    const std::string locale = LocaleOf(*visit.player);
    for (const LeaguePlace& place : FindPlaces(visit, *seat.guild, *league)) {
        GuildLeaderBoardEntry& entry = *reply.add_list();
        entry.set_gid(place.guild->id);
        entry.set_name(NameIn(visit, *place.guild, locale));
        entry.set_level(static_cast<uint32_t>(league->TierOf(*seat.guild)));
        *entry.mutable_badge() = place.guild->badge;
        entry.set_contribution(place.points);
    }
    return SUCCESS;
}
