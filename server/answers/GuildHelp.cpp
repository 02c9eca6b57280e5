// Help among a guild's members: one asks, and each who answers cooks along in one of their levels.
#include "proto/guild_api.pb.h"
#include "server/PlayerCard.h"
#include "server/Townsfolk.h"

using namespace Tessaly::Network::API::Protocol;

template <class Reply>
static void FillRequests(Reply& reply, const Guild& guild) {
    for (const GuildRequest& each : guild.requests) Fill(*reply.add_list(), each);
}

ANSWER(GetGuildTipsInfo) {
    GuildSeat seat = UpdateOwnGuild(visit);
    reply.set_help(GuildDataOf(visit, *visit.player).helped);
    FillRewards(reply, visit);
    if (!seat) return SUCCESS;
    const Guild& guild = *seat.guild;
    reply.set_gid(guild.id);
    reply.set_lastest_chat_id(guild.lines.empty() ? 0 : guild.lines.back().id);
    reply.set_league_id(seat.member->told);
    uint64_t newest = 0;
    for (const GuildRequest& each : guild.requests) newest = std::max(newest, each.uid == visit.player->id ? each.changed : each.id);
    reply.set_lastest_help_time(newest / 1000);
    return SUCCESS;
}

// While the player's last request is open, the reply lists it again: the first reply was lost, or they ask on another device. Once it has
// lapsed, a new one replaces it. `gained`, by which the player has shortened the wait, is taken on trust. The extra minute allows for
// differing clocks.
ANSWER(GuildSendHelp) {
    GuildSeat seat = UpdateOwnGuild(visit);
    if (!seat) return GUILD_NO_GUILD_ERROR;
    Guild& guild = *seat.guild;
    auto old = std::ranges::find(guild.requests, visit.player->id, &GuildRequest::uid);
    if (old != guild.requests.end()) {
        if (visit.now + request.gained() * second + minute < old->id + GuildRequest::Lifetime) {
            FillRequests(reply, guild);
            return SUCCESS;
        }
        guild.requests.erase(old);
    }
    const GuildRequest& call = guild.AskForHelp(visit.now, visit.player->id, NameOf(visit, visit.player->id));
    Townsfolk people(guild, visit);
    people.Help(call, call.target, visit.now);
    people.ReactTo("wantsHelp");
    FillRequests(reply, guild);
    return SUCCESS;
}

ANSWER(GuildHelp) {
    GuildSeat seat = UpdateOwnGuild(visit);
    if (!seat) return GUILD_NO_GUILD_ERROR;
    Guild& guild = *seat.guild;
    auto found = std::ranges::find(guild.requests, request.hid(), &GuildRequest::id);
    if (found == guild.requests.end()) return GUILD_HELP_FULL_ERROR;
    if (found->uid == visit.player->id || std::ranges::count(found->helpers, visit.player->id)) return GUILD_HELP_REPEAT_ERROR;
    if (found->IsFull()) return GUILD_HELP_FULL_ERROR;
    AddHelp(visit, guild, *found, visit.player->id, visit.now);
    uint64_t helped = found->uid;
    if (FindMadeUp(visit, helped)) Townsfolk(guild, visit).ReactTo("hasHelped", helped);
    FillRequests(reply, guild);
    return SUCCESS;
}

// ---- The player's helpers

template <class Reply>
static void FillChefs(Reply& reply, const std::vector<HelperChef>& chefs) {
    for (const HelperChef& chef : chefs) {
        GuildHelperInfo& info = *reply.add_list();
        info.set_hid(chef.id);
        info.set_name(chef.name);
        info.set_dress(chef.look);
    }
}

ANSWER(GetGuildHelperList) {
    UpdateOwnGuild(visit);
    FillChefs(reply, GuildDataOf(visit, *visit.player).chefs);
    return SUCCESS;
}

// Ignores helpers that have been removed already, as the reply may have been lost.
ANSWER(UseGuildHelper) {
    std::erase_if(GuildDataOf(visit, *visit.player).chefs,
                  [&](const HelperChef& chef) { return std::ranges::count(request.hids(), chef.id) > 0; });
    return SUCCESS;
}

ANSWER(DebugAddHelper) {
    if (!visit.settings.developers) return GUILD_NO_PRIVILEGE_ERROR;
    auto& chefs = GuildDataOf(visit, *visit.player).chefs;
    for (size_t place = 0; place < 3 && chefs.size() < PlayerGuildData::MostChefs; ++place) {
        uint64_t uid = People::Uid(0, place);
        if (auto card = FindCard(visit, uid)) chefs.push_back({fmt::format("{}_{}", visit.now, uid), card->name(), card->dress()});
    }
    FillChefs(reply, chefs);
    return SUCCESS;
}
