#include "server/People.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"

namespace People {

COLUMNS(Look, gender, parts, colors)
COLUMNS(Member, name, post, level, voice, wins, online, talks, helps, look, says)
COLUMNS(Guild, id, strength, join, invites, badge, name, text, members)
COLUMNS(Guilds, about, guilds, alone)
COLUMNS(Line, say, voice, en, de, who)
COLUMNS(Rule, when, say, first, next, rest, sticker, waits)
COLUMNS(Sticker, sticker, answer, when)
COLUMNS(Feast, say, begin, end)
COLUMNS(Answer, about, words, harmless, lines)
COLUMNS(Talk, about, voices, rules, stickers, feasts, lines, answers, scenes, story)
COLUMNS(Letter, name, feast, day, mail)
COLUMNS(Letters, about, letters)
COLUMNS(Friend, id, name, about, level, gives, asks, answers, look, cards, voice, wins, online, talks, helps, says)
COLUMNS(Friends, about, friends)
COLUMNS(Coupon, id, left, until, title, message, rewards)
COLUMNS(Coupons, about, coupons)
COLUMNS(SupportAnswer, about, words, en, de)
COLUMNS(Support, about, first, answers)

template <class Table>
Table Tables::Read(const std::string& path) {
    std::string problem;
    auto file = JsonDocument::Parse(Files::Read(path).value_or(""), &problem);
    ReadContext context;
    Table table;
    if (!file || !ReadRecord(table, file->Root(), context)) {
        Log::Error("{}: {}{}", path, problem, context.problem);
        return {};
    }
    if (!context.unknown.empty()) Log::Warning("{}: unknown key {}", path, context.unknown);
    return table;
}

template Guilds Tables::Read(const std::string&);
template Talk Tables::Read(const std::string&);
template Letters Tables::Read(const std::string&);
template Friends Tables::Read(const std::string&);
template Coupons Tables::Read(const std::string&);
template Support Tables::Read(const std::string&);

float Member::HoursAway(float hour) const {
    float away = 24;
    for (size_t i = 0; i + 1 < online.size(); i += 2) {
        auto from = static_cast<float>(online[i]), to = static_cast<float>(online[i + 1]);
        if (from <= hour && hour < to) return 0;
        away = std::min(away, hour >= to ? hour - to : hour + 24 - to);
    }
    return away;
}

bool Feast::Runs(std::string_view today) const {
    std::string_view date = today.substr(today.size() - std::min(today.size(), begin.size()));   // no year, unless the feast has one
    return begin <= date && date <= end;
}

constexpr uint64_t firstUid = 10000, guildSize = 100;

uint64_t Uid(int guild, size_t place) { return firstUid + guildSize * static_cast<uint64_t>(guild) + place; }
uint64_t GuildOf(uint64_t uid) { return (uid - firstUid) / guildSize; }

const Guild* FindGuild(const Tables& people, int id) {
    auto& guilds = people.Of<Guilds>().guilds;
    auto found = std::ranges::find(guilds, id, &Guild::id);
    return found == guilds.end() ? nullptr : &*found;
}

const Member* Find(const Tables& people, uint64_t uid) {
    if (uid < firstUid) return nullptr;
    uint64_t id = GuildOf(uid), place = (uid - firstUid) % guildSize;
    auto& friends = people.Of<Friends>().friends;
    if (id == FriendsGuild) return place < friends.size() ? &friends[place] : nullptr;
    if (id > people.Of<Guilds>().guilds.size()) return nullptr;
    const Guild* guild = FindGuild(people, static_cast<int>(id));
    auto& members = guild ? guild->members : people.Of<Guilds>().alone;
    return (guild || id == 0) && place < members.size() ? &members[place] : nullptr;
}

}  // namespace People
