#include "server/People.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"

namespace People {

COLUMNS(Look, gender, parts, colors)
COLUMNS(Member, name, post, level, voice, wins, online, talks, helps, look, says)
COLUMNS(Guild, id, strength, join, badge, name, text, members)
COLUMNS(Guilds, about, guilds, alone)
COLUMNS(Line, say, voice, en, de, who)
COLUMNS(Rule, when, say, first, next, rest, waits)
COLUMNS(Feast, say, begin, end)
COLUMNS(Answer, about, words, lines)
COLUMNS(Talk, about, voices, rules, feasts, lines, answers, scenes)
COLUMNS(Letter, name, feast, day, mail)
COLUMNS(Letters, about, letters)
COLUMNS(Friend, id, name, about, level, gives, asks, answers, look, cards)
COLUMNS(Friends, about, friends)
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
    if (!context.unknown.empty()) Log::Warning("{}: nobody knows {}", path, context.unknown);
    return table;
}

template Guilds Tables::Read(const std::string&);
template Talk Tables::Read(const std::string&);
template Letters Tables::Read(const std::string&);
template Friends Tables::Read(const std::string&);
template Support Tables::Read(const std::string&);

}  // namespace People
