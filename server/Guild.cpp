#include "server/Guild.h"

#include "server/League.h"
#include "server/PlayerCard.h"
#include "server/Townsfolk.h"

using namespace Tessaly::Network::API::Protocol;

COLUMNS(GuildMember, uid, post, since, helps, likes, admirers, points, reported, award, claimed, claimedAt, told, read, levels, inherits)
COLUMNS(GuildLine, id, uid, number, name, type, kind, text, likes, changed)
COLUMNS(GuildRequest, id, uid, name, target, helpers, changed)
COLUMNS(HelperChef, id, name, look)
COLUMNS(LeagueReward, league, tier, change, claimedAt)
COLUMNS(PlayerGuildData, id, player, opened, left, invitedBy, refused, helped, likes, chefs, rewards, reports, chapters, chapterAt)
COLUMNS(GuildPlan, at, kind, uid, about, text, sticker, waits)
COLUMNS(Guild, id, town, known, name, text, badge, join, smile, location, members, lines, requests, plans, seen, tier, change, left, joined,
        news, said, heard, ran, still, last)

std::string TextIn(const People::Texts& text, const std::string& locale) {
    if (const std::string* found = text.Find(locale)) return *found;
    return text.Empty() ? "" : text.begin()->second;
}

PlayerGuildData& GuildDataOf(Visit& visit, const Player& player) {
    auto& all = visit.stores.Of<PlayerGuildData>();
    PlayerGuildData* data = all.First([&](const PlayerGuildData& each) { return each.player == player.id; });
    if (data) return *data;
    data = &all.Add();
    data->player = player.id;
    return *data;
}

std::vector<LeagueReward> RewardsOf(Visit& visit, const Player& player) {
    std::vector<LeagueReward> rewards = GuildDataOf(visit, player).rewards;
    std::erase_if(rewards, [&](const LeagueReward& each) { return each.claimedAt && each.claimedAt + claimRetryTime < visit.now; });
    return rewards;
}

// ---- Members

bool Guild::HasAllManagers() const {
    return static_cast<size_t>(std::ranges::count(members, MANAGER, &GuildMember::post)) >= MaxManagers;
}

GuildMember* Guild::Find(uint64_t uid) {
    auto found = std::ranges::find(members, uid, &GuildMember::uid);
    return found == members.end() ? nullptr : &*found;
}

GuildLine& Guild::AddLine(uint64_t at, uint64_t uid, std::string speaker, People::Texts words) {
    constexpr size_t kept = 200;
    if (lines.size() >= kept) lines.erase(lines.begin());
    uint64_t id = lines.empty() ? at : std::max(at, lines.back().id + 1);
    return lines.emplace_back(GuildLine{.id = id, .uid = uid, .name = std::move(speaker), .text = std::move(words)});
}

GuildRequest& Guild::AskForHelp(uint64_t at, uint64_t uid, const std::string& asker) {
    int target = std::clamp(static_cast<int>(members.size()) - 1, 1, 5);
    uint64_t id = at;
    while (std::ranges::count(requests, id, &GuildRequest::id)) ++id;   // somebody else asked in the same millisecond
    return requests.emplace_back(GuildRequest{.id = id, .uid = uid, .name = asker, .target = target});
}

void Guild::AddNotice(uint64_t at, GuildSystemMesaageType kind, const std::string& about) {
    GuildLine& line = AddLine(at, 0, "", {{"", about}});
    line.type = SYSTEM_MESSAGE;
    line.kind = kind;
}

GuildMember& Guild::Join(uint64_t at, uint64_t uid, const std::string& newcomer) {
    AddNotice(at, JOIN, newcomer);
    return members.emplace_back(GuildMember{.uid = uid, .since = at});
}

void Guild::Leave(uint64_t at, uint64_t uid, const std::string& leaver) {
    GuildMember* member = Find(uid);
    if (!member) return;
    bool led = member->post == LEADER;
    left += member->points;
    members.erase(members.begin() + (member - members.data()));
    std::erase_if(requests, [uid](const GuildRequest& request) { return request.uid == uid; });
    AddNotice(at, LEAVE, leaver);
    if (!led || members.empty()) return;
    auto heir =
        std::ranges::max_element(members, {}, [](const GuildMember& each) { return std::pair(each.post, UINT64_MAX - each.since); });
    heir->post = LEADER;
    heir->inherits = true;
}

// ---- Guilds

const People::Member* FindMadeUp(const Visit& visit, uint64_t uid) { return People::Find(visit.settings.people, uid); }

Store<Guild>& Guilds(Visit& visit) {
    auto& all = visit.stores.Of<Guild>();
    for (const People::Guild& town : visit.settings.people.Of<People::Guilds>().guilds) {
        auto found = std::ranges::find(all, town.id, &Guild::town);
        if (found != all.end() && found->known >= town.members.size()) continue;
        Guild& guild = found == all.end() ? all.Add() : *all.Find(found->id);
        if (!guild.town) {
            guild.town = town.id;
            guild.joined = true;
            guild.join = town.join == "PRIVATE" ? PRIVATE : PUBLIC;
            guild.badge = town.badge;
        }
        for (; guild.known < town.members.size() && !guild.IsFull(); ++guild.known) {
            const std::string& post = town.members[guild.known].post;
            GuildMember& member = guild.members.emplace_back(GuildMember{.uid = People::Uid(town.id, guild.known)});
            member.post = post == "LEADER" ? LEADER : post == "MANAGER" ? MANAGER : NORMAL;
        }
    }
    return all;
}

GuildSeat FindSeat(Visit& visit, uint64_t uid) {
    auto& guilds = Guilds(visit);
    for (const Guild& each : guilds)
        if (std::ranges::count(each.members, uid, &GuildMember::uid)) {
            Guild* guild = guilds.Find(each.id);
            return {guild, guild->Find(uid)};
        }
    return {};
}

bool HasPlayers(const Visit& visit, const Guild& guild) {
    return std::ranges::any_of(guild.members, [&](const GuildMember& member) {
        const Player* player = FindPlayer(visit, member.uid);
        return player && !player->IsAbandoned();
    });
}

bool CanJoinGuild(Visit& visit, uint64_t uid) {
    GuildSeat seat = FindSeat(visit, uid);
    return !seat || (!seat.guild->town && !HasPlayers(visit, *seat.guild));
}

bool IsShownIn(const Visit& visit, const Guild& guild, const std::string& locale) {
    const People::Guild* town = People::FindGuild(visit.settings.people, guild.town);
    return !town || town->name.Find(locale) || HasPlayers(visit, guild);
}

std::string NameIn(const Visit& visit, const Guild& guild, const std::string& locale) {
    const People::Guild* town = People::FindGuild(visit.settings.people, guild.town);
    return TextIn(guild.name.Empty() && town ? town->name : guild.name, locale);
}

void Fill(GuildHelpInfo& info, const GuildRequest& request) {
    info.set_hid(request.id);
    info.set_uid(request.uid);
    info.set_name(request.name);
    info.set_time(request.id / 1000);
    info.set_target(request.target);
    for (uint64_t helper : request.helpers) info.add_helpers(helper);
}

// ---- Carrying out plans

void AddHelp(Visit& visit, Guild& guild, GuildRequest& request, uint64_t helper, uint64_t at) {
    request.helpers.push_back(helper);
    request.changed = at;
    if (GuildMember* member = guild.Find(helper)) ++member->helps;
    const Player* asker = FindPlayer(visit, request.uid);
    if (!asker) return;
    PlayerGuildData& data = GuildDataOf(visit, *asker);
    ++data.helped;
    auto card = FindCard(visit, helper);
    if (card && data.chefs.size() < PlayerGuildData::MostChefs)
        data.chefs.push_back({fmt::format("{}_{}", request.id, helper), card->name(), card->dress()});
}

static void CarryOut(Visit& visit, Guild& guild, GuildPlan plan) {
    const People::Member* who = FindMadeUp(visit, plan.uid);
    if (!who) return;
    if (plan.kind == GuildPlan::Joins) {
        if (guild.IsFull() || guild.Find(plan.uid) || !CanJoinGuild(visit, plan.uid)) return;
        if (GuildSeat before = FindSeat(visit, plan.uid)) before.guild->Leave(plan.at, plan.uid, who->name);
        guild.Join(plan.at, plan.uid, who->name);
        for (const GuildRequest& request : guild.requests)
            if (!FindMadeUp(visit, request.uid))
                guild.plans.push_back({.at = plan.at + minute, .kind = GuildPlan::Helps, .uid = plan.uid, .about = request.id});
        return;
    }
    if (!guild.Find(plan.uid)) return;   // has left since this was planned, or could not join
    if (plan.sticker) {
        guild.AddLine(plan.at, plan.uid, who->name, {{"", std::to_string(plan.sticker)}}).kind = PICTURE;
    } else if (!plan.text.Empty()) {
        guild.AddLine(plan.at, plan.uid, who->name, std::move(plan.text));
        guild.still = std::max(guild.still, plan.at + 3 * minute + plan.at % (4 * minute));
    }
    if (plan.kind == GuildPlan::Asks) {
        const GuildRequest& request = guild.AskForHelp(plan.at, plan.uid, who->name);
        Townsfolk(guild, visit).Help(request, request.target - 1, plan.at);   // one place is left for a player
    }
    if (plan.kind == GuildPlan::Helps) {
        auto request = std::ranges::find(guild.requests, plan.about, &GuildRequest::id);
        if (request == guild.requests.end() || request->IsFull() || std::ranges::count(request->helpers, plan.uid)) return;
        AddHelp(visit, guild, *request, plan.uid, plan.at);
    }
    if (plan.kind == GuildPlan::Likes) {
        auto line = std::ranges::find(guild.lines, plan.about, &GuildLine::id);
        if (line != guild.lines.end()) AddLike(visit, guild, *line, plan.uid);
    }
}

void AddLike(Visit& visit, Guild& guild, GuildLine& line, uint64_t uid) {
    if (std::ranges::count(line.likes, uid)) return;
    line.likes.push_back(uid);
    line.changed = visit.now;
    if (const Player* player = FindPlayer(visit, line.uid)) ++GuildDataOf(visit, *player).likes;
    else if (GuildMember* member = guild.Find(line.uid)) ++member->likes;
}

// Carries out the plans that are due, however old. Requests for help expire only after that, so a player who
// asked and then quit the game still gets the help.
static void CatchUp(Visit& visit, Guild& guild) {
    while (!guild.plans.empty()) {
        auto next = std::ranges::min_element(guild.plans, {}, &GuildPlan::at);
        if (next->at > visit.now) break;
        GuildPlan plan = std::move(*next);
        guild.plans.erase(next);
        CarryOut(visit, guild, std::move(plan));
    }
    std::erase_if(guild.requests, [&](const GuildRequest& request) { return visit.now > request.id + GuildRequest::Lifetime; });
}

// A guild founded by players is led by one of them. If its leader is made up, abandoned or hasn't played for 30 days, the player who is
// here now takes over.
static void ReplaceAbsentLeader(Visit& visit, Guild& guild) {
    auto leader = std::ranges::find(guild.members, LEADER, &GuildMember::post);
    const Player* leads = leader == guild.members.end() ? nullptr : FindPlayer(visit, leader->uid);
    if (guild.town || (leads && !leads->IsAbandoned() && visit.now < leads->lastRequest + 30 * day)) return;
    if (leader != guild.members.end()) leader->post = MANAGER;
    GuildMember& next = *guild.Find(visit.player->id);
    next.post = LEADER;
    next.inherits = true;
}

// This machine's clock was ahead and has been corrected. With plans and times in the future, the members would be silent until then.
static void CorrectFutureTimes(uint64_t now, Guild& guild) {
    guild.plans.clear();
    guild.ran.Clear();
    std::erase_if(guild.requests, [now](const GuildRequest& request) { return request.id > now; });
    for (GuildMember& member : guild.members)                // a member who joined in the future would get no rewards until then
        for (uint64_t* time : {&member.since, &member.read}) *time = std::min(*time, now);
    uint64_t latest = now;                                   // new lines would be dated after the last of these
    for (auto line = guild.lines.rbegin(); line != guild.lines.rend(); ++line) {
        line->id = std::min(line->id, latest--);
        line->changed = std::min(line->changed, now);        // otherwise it would be sent again with each answer until then
    }
    guild.seen = guild.still = now;
}

// The leader of a guild of the town makes a player who has often helped the others a manager.
static void PromoteHelper(Visit& visit, Guild& guild, Townsfolk& people) {
    constexpr uint64_t trial = 14 * day, enoughHelps = 20;
    GuildMember& member = *guild.Find(visit.player->id);
    if (member.post != NORMAL || visit.now < member.since + trial || member.helps < enoughHelps || guild.HasAllManagers()) return;
    auto leader = std::ranges::find(guild.members, LEADER, &GuildMember::post);
    const People::Member* who = leader == guild.members.end() ? nullptr : FindMadeUp(visit, leader->uid);
    if (!who) return;
    bool sleeps = !who->IsOnline(visit.LocalHour(visit.now));
    if (sleeps && visit.now < member.since + 2 * trial) return;   // later also without a word: some players are only there at such hours
    member.post = MANAGER;
    guild.AddNotice(visit.now, APPOINT, NameOf(visit, member.uid));
    if (!sleeps) people.ReactTo("isPromoted", leader->uid);
}

GuildSeat UpdateOwnGuild(Visit& visit) {
    FindLeague(visit);
    Guild* guild = FindSeat(visit, visit.player->id).guild;
    if (!guild) return {};
    if (visit.now + minute < guild->seen) CorrectFutureTimes(visit.now, *guild);
    ReplaceAbsentLeader(visit, *guild);
    CatchUp(visit, *guild);
    if (uint64_t quiet = std::max(guild->seen, guild->still); visit.now > quiet + 30 * minute) {
        Townsfolk people(*guild, visit);
        people.FillAbsence(quiet);
        CatchUp(visit, *guild);
        PromoteHelper(visit, *guild, people);
    }
    if (visit.now > guild->seen + minute) guild->seen = visit.now;   // avoids rewriting the guild's file at every request
    return {guild, guild->Find(visit.player->id)};
}

GuildMember& AdmitPlayer(Visit& visit, Guild& guild) {
    auto card = FindCard(visit, visit.player->id);
    const League* league = FindLeague(visit);
    GuildDataOf(visit, *visit.player).invitedBy = 0;
    CatchUp(visit, guild);
    guild.seen = visit.now;
    GuildMember& member = guild.Join(visit.now, visit.player->id, card->name());
    member.read = visit.now;
    member.levels = LevelsOf(*card);
    member.told = league ? league->season : 0;
    return member;
}
