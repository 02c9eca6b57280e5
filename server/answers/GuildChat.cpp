// A guild's chat, which games request in pages, and the cards of its members.
#include "engine/core/Ascii.h"
#include "engine/data/Utf8.h"
#include "proto/chat_api.pb.h"
#include "proto/guild_api.pb.h"
#include "proto/zq9_api.pb.h"
#include "server/League.h"
#include "server/PlayerCard.h"
#include "server/Townsfolk.h"

using namespace Tessaly::Network::API::Protocol;

static void Fill(RecvContent& sent, const GuildLine& line, const std::string& locale) {
    sent.set_chat_id(line.id);
    sent.set_user_id(line.uid);
    sent.set_user_name(line.name);
    sent.set_chat_type(line.type);
    sent.set_content_type(line.kind);
    sent.set_content(TextIn(line.text, locale));
    for (uint64_t uid : line.likes) sent.add_ilike_user_ids(uid);
    sent.set_timestamp(static_cast<int64_t>(line.id / 1000));
}

// Going forward, sends the newest lines that the game doesn't have. A full page tells it that lines in between may be missing.
template <class Request, class Reply>
static void FillPage(const Request& request, Reply& reply, Visit& visit, const Guild& guild, bool forward) {
    constexpr size_t page = 20;
    const std::string locale = LocaleOf(*visit.player), name = NameOf(visit, visit.player->id);
    auto fill = [&](RecvContent& sent, const GuildLine& line) {
        Fill(sent, line, locale);
        if (line.uid == visit.player->id) sent.set_user_name(name);   // the player may have chosen it after their first words
    };
    std::vector<const GuildLine*> found;
    for (const GuildLine& line : guild.lines) {
        if (forward ? line.id > request.max_chat_id() : line.id < request.min_chat_id()) found.push_back(&line);
        bool shown = line.id >= request.min_chat_id() && line.id <= request.max_chat_id();
        if (shown && line.changed && line.changed / 1000 >= static_cast<uint64_t>(std::max<int64_t>(0, request.last_timestamp())))
            fill(*reply.add_updated_contents(), line);
    }
    for (size_t i = found.size() - std::min(found.size(), page); i < found.size(); ++i)
        fill(*reply.add_added_contents(), *found[i]);
    for (const GuildRequest& each : guild.requests) Fill(*reply.add_help_list(), each);
    reply.set_timestamp(static_cast<int64_t>(std::max<uint64_t>(1, visit.now / 1000)));
    reply.set_my_ilike_number(static_cast<int32_t>(GuildDataOf(visit, *visit.player).likes));
}

// Makes the members react when the player opens the chat, and speak up if it stays silent while open.
static void LookAtChat(Visit& visit, GuildSeat& seat) {
    GuildMember& member = *seat.member;
    Townsfolk people(*seat.guild, visit);
    uint64_t away = visit.now < member.read + minute ? 0 : visit.now - std::exchange(member.read, visit.now);
    if (away < 30 * minute) return people.BreakSilence();
    people.ReactTo(away >= 3 * day ? "opensAfterDays" : "opens");
    if (std::string news = std::exchange(seat.guild->news, {}); !news.empty()) people.ReactTo(news);
    people.ReactToFeast();
    constexpr uint32_t worthAWord = 5;
    if (uint32_t levels = LevelsOf(*FindCard(visit, member.uid)); levels >= member.levels + worthAWord) {
        member.levels = levels;
        people.ReactTo("climbs");
    }
    const League* league = FindLeague(visit);
    bool runs = league && league->Runs(visit.now + 5 * minute);   // it must still be true when they have written it
    if (runs && league->end <= visit.now + day) people.ReactTo("lastLeagueDay");
    if (!people.TellStory() && runs) people.ReactTo("leagueRuns");
}

static Answers::Error FindOwnSeatIn(Visit& visit, uint64_t gid, GuildSeat& seat) {
    seat = UpdateOwnGuild(visit);
    return !seat ? GUILD_NO_GUILD_ERROR : gid != seat.guild->id ? GUILD_NOT_SAME_GUILD_ERROR : SUCCESS;
}

ANSWER(GetGuildChats) {
    GuildSeat seat;
    if (auto error = FindOwnSeatIn(visit, request.guild_id(), seat)) return error;
    LookAtChat(visit, seat);
    FillPage(request, reply, visit, *seat.guild, request.load_type() == FORWORD);
    return SUCCESS;
}

static bool IsReadable(int kind, const std::string& content) {
    constexpr size_t longestText = 200, longestLook = 8000;
    switch (kind) {
        case TEXT:
            return !content.empty() && Utf16Length(content) <= longestText;
        case PICTURE:
            return !content.empty() && content.size() <= 3 && std::ranges::all_of(content, [](char c) { return c >= '0' && c <= '9'; });
        case CARD: {
            auto look = content.size() <= longestLook ? JsonDocument::Parse(content) : std::nullopt;
            return look && look->Root().IsObject();
        }
        default:
            return false;
    }
}

ANSWER(SendGuildChat) {
    GuildSeat seat;
    if (auto error = FindOwnSeatIn(visit, request.guild_id(), seat)) return error;
    int kind = request.content_type();
    std::string content = kind == TEXT ? std::string(Trimmed(OneLine(request.content().content()))) : request.content().content();
    if (!IsReadable(kind, content)) return PARAMETER_ERROR;
    seat.member->read = visit.now;
    GuildLine& line = seat.guild->AddLine(visit.now, visit.player->id, NameOf(visit, visit.player->id), {{"", content}});
    line.kind = kind;
    Townsfolk people(*seat.guild, visit);
    if (kind == TEXT) people.ReactToLine(content);
    if (kind == PICTURE) people.ReactToSticker(std::atoi(content.c_str()));
    if (kind == CARD) {
        people.Admire(line);
        people.ReactTo("showsOutfit");
    }
    FillPage(request, reply, visit, *seat.guild, true);
    return SUCCESS;
}

// ---- Likes

ANSWER(ILikeChat) {
    GuildSeat seat = UpdateOwnGuild(visit);
    if (!seat) return GUILD_NO_GUILD_ERROR;
    auto line = std::ranges::find(seat.guild->lines, request.chat_id(), &GuildLine::id);
    if (line == seat.guild->lines.end()) return GUILD_NOT_SAME_GUILD_ERROR;
    if (request.ilike_type() == LIKE) AddLike(visit, *seat.guild, *line, visit.player->id);
    for (uint64_t uid : line->likes) reply.add_ilike_user_ids(uid);
    return SUCCESS;
}

ANSWER(QueryUserInfo) {
    auto card = FindCard(visit, request.uid());
    if (!card) return PARAMETER_ERROR;
    reply = std::move(*card);
    if (const Player* player = FindPlayer(visit, request.uid()))
        reply.set_like(GuildDataOf(visit, *player).likes);
    else if (GuildSeat seat = FindSeat(visit, request.uid()))
        reply.set_like(reply.like() + seat.member->likes);
    return SUCCESS;
}
