// Guilds: finding, joining, founding and running them, and inviting others.
#include "engine/core/Ascii.h"
#include "engine/data/Utf8.h"
#include "proto/guild_api.pb.h"
#include "server/League.h"
#include "server/PlayerCard.h"
#include "server/Townsfolk.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr std::string_view everywhere = "ALL";

// ---- Filling the messages

static void Fill(GuildBaseInfo& info, const Guild& guild, const Visit& visit, const std::string& locale, const League* league) {
    const People::Guild* town = People::FindGuild(visit.settings.people, guild.town);
    info.set_gid(guild.id);
    info.set_name(NameIn(visit, guild, locale));
    info.set_desc(TextIn(guild.name.Empty() && town ? town->text : guild.text, locale));
    *info.mutable_badge() = guild.badge;
    info.set_join_type(guild.join);
    info.set_smile(guild.smile);
    info.set_location(guild.location);
    info.set_level(static_cast<uint32_t>(guild.tier));
    info.set_level_change(guild.change);
    info.set_member_count(static_cast<uint32_t>(guild.members.size()));
    info.set_group_id(guild.id);
    if (!league) return;
    info.set_contribution(PointsOf(visit, guild, *league));
    info.set_league_id(league->season);
}

// Members who have been there from the start are credited with earlier help.
static uint32_t HelpsOf(const People::Member* who, const GuildMember& member) {
    return member.helps + (who && !member.since ? static_cast<uint32_t>(who->level % 1000 * who->helps / 2) : 0);
}

// Since when the member has been offline, in seconds since 1970; 0 if online. Not before they joined.
static uint64_t OfflineSince(Visit& visit, const People::Member* who, const GuildMember& member) {
    if (who) {
        auto away = static_cast<uint64_t>(who->HoursAway(visit.LocalHour(visit.now)) * 3600);
        return away ? std::max(visit.now / 1000 - away, member.since / 1000) : 0;
    }
    const Player* player = FindPlayer(visit, member.uid);
    return !player || visit.now < player->lastRequest + 10 * minute ? 0 : player->lastRequest / 1000;
}

static void Fill(GuildInfo& info, const Guild& guild, Visit& visit) {
    const League* league = FindLeague(visit);
    Fill(*info.mutable_base_info(), guild, visit, LocaleOf(*visit.player), league);
    for (const GuildMember& member : guild.members) {
        const People::Member* who = FindMadeUp(visit, member.uid);
        auto card = FindCard(visit, member.uid);
        if (!card) continue;
        GuildMemberInfo& sent = *info.add_members();
        sent.set_name(card->name());
        sent.set_dress(card->dress());
        sent.set_smile(SmilesOf(*card));
        GuildMemberBaseInfo& base = *sent.mutable_base_info();
        base.set_uid(member.uid);
        base.set_type(member.post);
        base.set_help(HelpsOf(who, member));
        base.set_contribution(league ? PointsOf(visit, member, *league) : 0);
        base.set_offline(OfflineSince(visit, who, member));
    }
}

// ---- Finding a guild

static bool CanEnter(const Guild& guild, uint32_t smiles) { return guild.join == PUBLIC && !guild.IsFull() && smiles >= guild.smile; }

// Guilds that the player can join come first.
template <class Predicate>
static void FillList(google::protobuf::RepeatedPtrField<GuildBaseInfo>& list, Visit& visit, size_t most, Predicate matches) {
    std::string locale = LocaleOf(*visit.player);
    uint32_t smiles = SmilesOf(*FindCard(visit, visit.player->id));
    const League* league = FindLeague(visit);
    std::vector<const Guild*> found;
    for (const Guild& guild : Guilds(visit))
        if (!guild.members.empty() && IsShownIn(visit, guild, locale)) found.push_back(&guild);
    std::ranges::stable_partition(found, [&](const Guild* guild) { return CanEnter(*guild, smiles); });
    for (const Guild* guild : found) {
        GuildBaseInfo info;
        Fill(info, *guild, visit, locale, league);
        if (matches(info, CanEnter(*guild, smiles)) && static_cast<size_t>(list.size()) < most) *list.Add() = std::move(info);
    }
}

ANSWER(QueryGuildInfo) {
    GuildSeat seat = UpdateOwnGuild(visit);
    FillRewards(reply, visit);
    if (!seat) {
        FillList(*reply.mutable_guild_list(), visit, 10, [](const GuildBaseInfo&, bool) { return true; });
        return SUCCESS;
    }
    Fill(*reply.mutable_guild_info(), *seat.guild, visit);
    if (std::exchange(seat.member->inherits, false)) reply.set_new_leader(visit.player->id);
    return SUCCESS;
}

ANSWER(QueryGuildList) {
    std::string name = PlainWords(request.name());
    name = name.substr(1, name.size() - std::min<size_t>(name.size(), 2));
    FillList(*reply.mutable_guild_list(), visit, 50, [&](const GuildBaseInfo& guild, bool open) {
        return PlainWords(guild.name()).find(name) != std::string::npos &&
               (request.location().empty() || request.location() == everywhere || request.location() == guild.location() ||
                guild.location() == everywhere) &&
               guild.member_count() >= request.min_member_count() &&
               (!request.max_member_count() || guild.member_count() <= request.max_member_count()) &&
               (open || !request.filter_available());
    });
    return SUCCESS;
}

// ---- Joining and leaving

ANSWER(ApplyToJoinGuild) {
    if (FindSeat(visit, visit.player->id)) return GUILD_ALREADY_IN_GUILD_ERROR;
    Guild* guild = Guilds(visit).Find(request.gid());
    if (!guild || guild->members.empty()) return GUILD_TARGET_GUILD_NOT_EXIST_ERROR;
    if (guild->join != PUBLIC) return GUILD_JOIN_PRIVATE_GUILD_ERROR;
    if (guild->IsFull()) return GUILD_TARGET_FULL_ERROR;
    if (SmilesOf(*FindCard(visit, visit.player->id)) < guild->smile) return GUILD_SMILE_NOT_ENOUGH_ERROR;
    AdmitPlayer(visit, *guild);
    Townsfolk(*guild, visit).ReactTo("joins");
    Fill(*reply.mutable_guild_info(), *guild, visit);
    return SUCCESS;
}

// Founding and changing a guild use the same form.
template <class Request>
static bool ReadForm(const Request& request, Guild& guild) {
    constexpr size_t longestName = 30, longestText = 200;
    constexpr uint32_t mostSmiles = 234;
    auto isCode = [](char c) { return c >= 'A' && c <= 'Z'; };
    std::string name(Trimmed(OneLine(request.name())));
    if (name.empty() || Utf16Length(name) > longestName || Utf16Length(request.desc()) > longestText) return false;
    if (!GuildJoinType_IsValid(request.join_type()) || request.smile() > mostSmiles) return false;
    if (request.location().size() > everywhere.size() || !std::ranges::all_of(request.location(), isCode)) return false;
    guild.name = {{"", name}};
    guild.text = {{"", request.desc()}};
    guild.join = request.join_type();
    guild.smile = request.smile();
    guild.location = request.location().empty() ? everywhere : request.location();
    guild.badge = request.badge();
    return true;
}

// Made-up people who could join another guild.
static std::vector<uint64_t> FindFreePeople(Visit& visit) {
    std::vector<uint64_t> free;
    for (size_t i = 0; i < visit.settings.people.Of<People::Guilds>().alone.size(); ++i)
        if (uint64_t uid = People::Uid(0, i); CanJoinGuild(visit, uid)) free.push_back(uid);
    return free;
}

ANSWER(CreateGuild) {
    if (FindSeat(visit, visit.player->id)) return GUILD_ALREADY_IN_GUILD_ERROR;
    Guild form;
    if (!ReadForm(request, form)) return PARAMETER_ERROR;
    Guild& guild = Guilds(visit).Add();
    form.id = guild.id;
    form.joined = true;
    guild = std::move(form);
    AdmitPlayer(visit, guild).post = LEADER;
    if (guild.join == PUBLIC) {                              // two members join by themselves; a private guild has to invite
        Townsfolk people(guild, visit);
        std::vector<uint64_t> free = FindFreePeople(visit), awake = free;
        // Rather those who are awake now: they will also be there when the player comes back at the usual hour.
        std::erase_if(awake, [&](uint64_t uid) { return !FindMadeUp(visit, uid)->IsOnline(visit.LocalHour(visit.now)); });
        if (awake.size() >= 2) free = awake;
        for (size_t i = 0; i < std::min<size_t>(2, free.size()); ++i)
            people.PlanJoin(visit.now + (1 + 3 * i) * minute, free[(visit.player->id * 5 + i) % free.size()]);
    }
    Fill(*reply.mutable_guild_info(), guild, visit);
    return SUCCESS;
}

ANSWER(LeaveGuild) {
    GuildSeat seat = UpdateOwnGuild(visit);
    if (!seat) return GUILD_NO_GUILD_ERROR;
    seat.guild->Leave(visit.now, visit.player->id, NameOf(visit, visit.player->id));
    GuildDataOf(visit, *visit.player).left = visit.now;
    reply.set_gid(seat.guild->id);
    return SUCCESS;
}

// ---- Running a guild

ANSWER(ModifyGuildInfo) {
    GuildSeat seat = UpdateOwnGuild(visit);
    if (!seat) return GUILD_NO_GUILD_ERROR;
    if (seat.member->post < MANAGER) return GUILD_NO_PRIVILEGE_ERROR;
    if (!ReadForm(request, *seat.guild)) return PARAMETER_ERROR;
    Fill(*reply.mutable_guild_info(), *seat.guild, visit, LocaleOf(*visit.player), FindLeague(visit));
    return SUCCESS;
}

// Finds the member to act on, who must be in the same guild and have a lower rank.
static Answers::Error FindSubject(Visit& visit, uint64_t gid, uint64_t uid, GuildSeat& seat, GuildMember*& subject) {
    seat = UpdateOwnGuild(visit);
    if (!seat) return GUILD_NO_GUILD_ERROR;
    subject = gid == seat.guild->id ? seat.guild->Find(uid) : nullptr;
    if (!subject) return GUILD_NOT_SAME_GUILD_ERROR;
    return seat.member->post > subject->post ? SUCCESS : GUILD_NO_PRIVILEGE_ERROR;
}

ANSWER(AppointGuildManager) {
    GuildSeat seat;
    GuildMember* subject = nullptr;
    if (auto error = FindSubject(visit, request.gid(), request.uid(), seat, subject)) return error;
    if (seat.member->post != LEADER) return GUILD_NO_PRIVILEGE_ERROR;
    if (request.set() && subject->post != MANAGER) {
        if (seat.guild->HasAllManagers()) return GUILD_MANAGER_COUNT_REACH_MAX_ERROR;
        seat.guild->AddNotice(visit.now, APPOINT, NameOf(visit, request.uid()));
    }
    subject->post = request.set() ? MANAGER : NORMAL;
    reply.set_gid(request.gid());
    reply.set_uid(request.uid());
    reply.set_set(request.set());
    return SUCCESS;
}

ANSWER(KickGuildMember) {
    const League* league = FindLeague(visit);
    GuildSeat seat;
    GuildMember* subject = nullptr;
    if (auto error = FindSubject(visit, request.gid(), request.uid(), seat, subject)) return error;
    if (league) subject->points = PointsOf(visit, *subject, *league);   // the guild keeps the points of a made-up member, too
    seat.guild->Leave(visit.now, request.uid(), NameOf(visit, request.uid()));
    if (const Player* player = FindPlayer(visit, request.uid())) GuildDataOf(visit, *player).left = visit.now;
    reply.set_uid(request.uid());
    return SUCCESS;
}

// ---- Inviting others

static void Fill(RecommandPlayerInfo& info, Visit& visit, uint64_t uid) {
    auto card = FindCard(visit, uid);
    info.set_uid(uid);
    info.set_name(card->name());
    info.set_smile(SmilesOf(*card));
    info.set_dress(card->dress());
}

// Players who can join a guild, and made-up people.
static std::vector<uint64_t> FindInvitable(Visit& visit) {
    std::vector<uint64_t> found = FindFreePeople(visit);
    for (const Player& each : visit.stores.Of<Player>())
        if (each.id != visit.player->id && !each.IsAbandoned() && GuildDataOf(visit, each).opened && !FindSeat(visit, each.id))
            found.push_back(each.id);
    return found;
}

// Friends in the social network, in its order.
static std::vector<uint64_t> FindInvitableFriends(Visit& visit) {
    std::vector<uint64_t> found;
    const SocialAccount* account = visit.settings.FindAccount(&SocialAccount::id, visit.player->facebookId);
    auto& played = visit.settings.people.Of<People::Friends>().friends;
    for (const std::string& id : account ? account->friends : std::vector<std::string>()) {
        uint64_t uid = 0;
        if (auto made = std::ranges::find(played, id, &People::Friend::id); made != played.end())
            uid = People::Uid(People::FriendsGuild, static_cast<size_t>(made - played.begin()));
        for (const Player& each : visit.stores.Of<Player>())
            if (each.facebookId == id) uid = GuildDataOf(visit, each).opened ? each.id : 0;   // this friend is a player here
        if (uid && CanJoinGuild(visit, uid)) found.push_back(uid);
    }
    return found;
}

ANSWER(GetRecommandPlayerList) {
    std::vector<uint64_t> found = request.is_fb() ? FindInvitableFriends(visit) : FindInvitable(visit);
    auto first = static_cast<size_t>(std::max(0, request.offset())), most = static_cast<size_t>(std::clamp(request.count(), 0, 50));
    for (size_t i = first; i < std::min(found.size(), first + most); ++i) {
        RecommandPlayerInfo& info = *reply.add_players();
        Fill(info, visit, found[i]);
        const Player* player = request.is_fb() ? FindPlayer(visit, found[i]) : nullptr;
        if (auto account = player ? visit.settings.FindAccount(&SocialAccount::id, player->facebookId) : nullptr)
            info.set_fb_name(account->name);
    }
    return SUCCESS;
}

ANSWER(InviteJoinGuild) {
    GuildSeat seat = UpdateOwnGuild(visit);
    if (!seat) return GUILD_NO_GUILD_ERROR;
    if (seat.member->post < MANAGER) return GUILD_NO_PRIVILEGE_ERROR;
    std::set<uint64_t> uids(request.uids().begin(), request.uids().end());
    std::erase_if(uids, [&](uint64_t uid) { return !CanJoinGuild(visit, uid) || !FindCard(visit, uid); });
    if (uids.empty()) return GUILD_TARGET_ALREADY_HAS_GUILD_ERROR;
    if (seat.guild->IsFull()) return GUILD_TARGET_FULL_ERROR;
    Townsfolk people(*seat.guild, visit);
    uint64_t joinAt = visit.now;
    for (uint64_t uid : uids) {
        if (const Player* player = FindPlayer(visit, uid))
            GuildDataOf(visit, *player).invitedBy = seat.guild->id;
        else if (std::ranges::none_of(seat.guild->plans,
                                      [uid](const GuildPlan& plan) { return plan.kind == GuildPlan::Joins && plan.uid == uid; }))
            people.PlanJoin(joinAt += 30 * second, uid);
    }
    return SUCCESS;
}

// Invited by a player's guild, or by one of the town's after two minutes without a guild, but not on a day when the player has declined
// one of the town's. If the clock was ahead, the unsigned difference is large and the two minutes count as over.
static bool IsInvitedBy(Visit& visit, const Guild& guild) {
    const PlayerGuildData& data = GuildDataOf(visit, *visit.player);
    if (!data.opened || guild.members.empty()) return false;
    if (guild.id == data.invitedBy) return true;
    const People::Guild* town = People::FindGuild(visit.settings.people, guild.town);
    return town && town->invites && visit.now - std::max(data.opened, data.left) > 2 * minute && data.refused != visit.LocalDate(visit.now);
}

// An invitation from a player's guild takes precedence.
static const Guild* FindInvitation(Visit& visit) {
    if (FindSeat(visit, visit.player->id)) return nullptr;
    const uint64_t invitedBy = GuildDataOf(visit, *visit.player).invitedBy;
    const Guild* found = nullptr;
    for (const Guild& guild : Guilds(visit))
        if (!guild.IsFull() && (!found || guild.id == invitedBy) && IsInvitedBy(visit, guild)) found = &guild;
    return found;
}

// The game begins to send this as soon as its player can join a guild.
ANSWER(GetInviteInfo) {
    PlayerGuildData& data = GuildDataOf(visit, *visit.player);
    if (!data.opened) data.opened = visit.now;
    const Guild* guild = FindInvitation(visit);
    if (!guild) return SUCCESS;
    GuildBaseInfo info;
    Fill(info, *guild, visit, LocaleOf(*visit.player), nullptr);
    reply.mutable_info()->set_gid(guild->id);
    reply.mutable_info()->set_name(info.name());
    reply.mutable_info()->set_level(info.level());
    *reply.mutable_info()->mutable_badge() = info.badge();
    return SUCCESS;
}

ANSWER(HandleGuildInvite) {
    if (FindSeat(visit, visit.player->id)) return GUILD_ALREADY_IN_GUILD_ERROR;
    if (!request.agree()) {
        PlayerGuildData& data = GuildDataOf(visit, *visit.player);
        if (data.invitedBy == request.gid())
            data.invitedBy = 0;
        else
            data.refused = visit.LocalDate(visit.now);
        return SUCCESS;
    }
    Guild* guild = Guilds(visit).Find(request.gid());
    if (!guild || !IsInvitedBy(visit, *guild)) return GUILD_TARGET_GUILD_NOT_EXIST_ERROR;
    if (guild->IsFull()) return GUILD_TARGET_FULL_ERROR;
    AdmitPlayer(visit, *guild);
    Townsfolk(*guild, visit).ReactTo("joins");
    Fill(*reply.mutable_guild_info(), *guild, visit);
    return SUCCESS;
}
