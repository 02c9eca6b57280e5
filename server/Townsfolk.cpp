#include "server/Townsfolk.h"

#include "engine/core/Ascii.h"
#include "engine/data/Utf8.h"
#include "server/League.h"
#include "server/PlayerCard.h"

#include <ranges>

using namespace Tessaly::Network::API::Protocol;

// ---- Words

std::string PlainWords(std::string_view text) {
    static constexpr std::pair<char32_t, std::string_view> spelled[]{{U'ä', "ae"}, {U'ö', "oe"}, {U'ü', "ue"}, {U'ß', "ss"}};
    std::string plain = " ";
    for (size_t at = 0; at < text.size();) {
        char32_t c = NextCharacter(text, at);
        if ((c >= 'A' && c <= 'Z') || (c >= U'À' && c <= U'Þ' && c != U'×') || (c >= U'А' && c <= U'Я')) c += 'a' - 'A';   // and Cyrillic
        bool letter = (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_' ||
                      (c >= 0xc0 && c < 0x2000 && c != U'×' && c != U'÷') || (c >= 0x3040 && c < 0xfe00);
        bool picture = (c >= 0x2600 && c < 0x27c0) || (c >= 0x1f300 && c < 0x1fb00);
        if (c == '\'' || c == U'’' || c == U'´' || c == '`') {
            if (EqualIgnoringCase(text.substr(at, 2), "ll")) plain += '\'';   // "I'll" isn't "ill"
        } else if (auto found = std::ranges::find(spelled, c, &std::pair<char32_t, std::string_view>::first); found != std::end(spelled)) {
            plain += found->second;
        } else if (letter) {
            AppendCharacter(plain, c);
        } else {
            if (plain.back() != ' ') plain += ' ';
            if (!picture) continue;
            AppendCharacter(plain, c);
            plain += ' ';
        }
    }
    if (plain.back() != ' ') plain += ' ';
    return plain;
}

static void Insert(std::string& text, std::string_view where, const std::string& what) {
    for (size_t at = 0; (at = text.find(where, at)) != text.npos; at += what.size()) text.replace(at, where.size(), what);
}

// All that a pattern stands for: "dad/mum hits/ me" for "dad hits me", "mum hits me", "dad me" and "mum me".
static std::vector<std::string> PhrasesOf(std::string_view pattern) {
    std::vector<std::string> phrases{""};
    for (auto word : std::views::split(pattern, ' ')) {
        std::vector<std::string> longer;
        for (const std::string& begun : phrases)
            for (auto each : std::views::split(word, '/')) longer.push_back(begun + ' ' + std::string(each.begin(), each.end()));
        phrases = std::move(longer);
    }
    for (std::string& phrase : phrases) {
        phrase = PlainWords(phrase);
        if (phrase.size() > 5) phrase.pop_back();   // " cat " must match as a whole, " hamster" only at its beginning
    }
    return phrases;
}

// With a full stop, words must be the whole line.
const People::Answer* FindAnswer(const People::Talk& talk, std::string_view text, bool afterSadNews) {
    auto fits = [&](const People::Answer& answer) {
        if (afterSadNews && answer.about == "laugh") return false;   // who adds "lol" may need help all the same
        if (afterSadNews && answer.about == "listens") return true;
        std::string plain = PlainWords(text);
        for (const std::string& pattern : answer.harmless)
            for (const std::string& phrase : PhrasesOf(pattern)) Insert(plain, phrase, " ");
        return std::ranges::any_of(answer.words, [&](const std::string& word) {
            auto isIn = [&](const std::string& phrase) { return plain.find(phrase) != plain.npos; };
            return word.ends_with('.') ? plain == PlainWords(word) : std::ranges::any_of(PhrasesOf(word), isIn);
        });
    };
    auto found = std::ranges::find_if(talk.answers, fits);
    return found == talk.answers.end() ? nullptr : &*found;
}

static People::Texts TextsOf(const People::Line& line) { return {{"en", line.en}, {"de", line.de}}; }

static bool Suits(const People::Line& line, const std::string& voice) {
    return line.voice == voice || (line.voice.empty() && voice != "kid" && voice != "loud");
}

// ---- Chance

Townsfolk::Townsfolk(Guild& guild, Visit& visit)
    : guild(guild),
      visit(visit),
      talk(visit.settings.people.Of<People::Talk>()),
      player(NameOf(visit, visit.player->id)),
      dice(visit.now * 31 + guild.id * 1'000'003 + guild.said.size()) {}

float Townsfolk::RandomBetween(float least, float most) { return std::uniform_real_distribution(least, most)(dice); }
uint64_t Townsfolk::RandomSeconds(float least, float most) { return static_cast<uint64_t>(RandomBetween(least, most) * second); }
size_t Townsfolk::RandomBelow(size_t end) { return std::uniform_int_distribution<size_t>(0, end - 1)(dice); }

// ---- Who is online

std::vector<Townsfolk::Speaker> Townsfolk::Online(uint64_t at) const {
    std::vector<Speaker> there;
    for (const GuildMember& member : guild.members)
        if (auto who = FindMadeUp(visit, member.uid); who && who->IsOnline(visit.LocalHour(at))) there.push_back({member.uid, who});
    return there;
}

std::string Townsfolk::Feast(uint64_t at) const {
    std::string today = visit.LocalDate(at);
    auto feast = std::ranges::find_if(talk.feasts, [&](const People::Feast& each) { return each.Runs(today); });
    return feast == talk.feasts.end() ? "" : feast->say;
}

// ---- Reacting to players

const People::Rule& Townsfolk::Rule(std::string_view when) const {
    static const People::Rule none;
    auto rule = std::ranges::find(talk.rules, when, &People::Rule::when);
    return rule == talk.rules.end() || rule->first.size() < 2 || rule->next.size() < 2 ? none : *rule;
}

void Townsfolk::ReactTo(std::string_view when, uint64_t by, const People::Answer* answer) {
    const People::Rule& rule = Rule(when);
    if (rule.say.empty()) return;
    uint64_t& ran = guild.ran[std::string(when)];
    if (ran && visit.now < ran + static_cast<uint64_t>(rule.rest) * second) return;
    ran = visit.now;
    auto pause = [this](const std::vector<int>& seconds) {
        return RandomSeconds(static_cast<float>(seconds[0]), static_cast<float>(seconds[1]));
    };
    uint64_t at = visit.now + pause(rule.first);
    std::set<uint64_t> silent{guild.last}, heard;
    bool unasked = rule.waits && !rule.sticker;   // then they would rather say nothing than repeat themselves
    for (size_t i = 0; i < rule.say.size(); ++i) {
        if (i && RandomBetween(0, 1) < 0.35f) continue;   // not always the same number of people
        // Once they have said everything this month, two of three answers are stickers.
        auto said = PickLine(rule.say[i], at, silent, i ? 0 : by, answer, unasked || (rule.sticker && RandomBetween(0, 1) < 0.65f));
        if (!said && i == 0 && rule.sticker) PlanSticker(at, silent, by, rule.sticker);
        else if (!said && i == 0) said = PickLine(rule.say[i], at, {}, by, answer, unasked);   // whoever spoke last is the only one there
        if (!said || !heard.insert(said->uid).second) continue;   // at night only one may be awake, who would say it twice
        at = PlanLines(at, {*said}, rule.waits) + pause(rule.next);
        silent.insert(said->uid);
    }
}

void Townsfolk::ReactToFeast() {
    if (!Feast(visit.now).empty()) ReactTo("feast");
}

// Members who were going to say something else let the answers go first.
static void PutOff(std::vector<GuildPlan>& others, const std::vector<GuildPlan>& answers, uint64_t now) {
    uint64_t answered = now, next = UINT64_MAX;
    for (const GuildPlan& plan : answers) answered = std::max(answered, plan.at);
    answered += 15 * second;
    for (const GuildPlan& plan : others)
        if (plan.waits) next = std::min(next, plan.at);
    for (GuildPlan& plan : others)
        if (plan.waits && next < answered) plan.at += answered - next;
}

uint64_t Townsfolk::FindNamed(std::string_view text) const {
    std::string plain = PlainWords(text);
    for (const Speaker& each : Online(visit.now)) {
        std::string name = PlainWords(each.who->name);       // " snail c o mina "
        for (size_t begin = 0, end; (end = name.find(' ', begin + 1)) != name.npos; begin = end)
            if (end - begin > 2 && plain.find(name.substr(begin, end - begin + 1)) != plain.npos) return each.uid;
    }
    return 0;
}

// Whether a player has told them something sad a short while ago.
bool Townsfolk::AreListening() const {
    const uint64_t* told = guild.ran.Find("sad");
    return told && visit.now < *told + 15 * minute;
}

void Townsfolk::ReactToLine(std::string_view text) {
    const uint64_t* sad = guild.ran.Find("sad");
    std::string lately;   // some write "my dad" in one line and "hits me" in the next
    for (const GuildLine& line : guild.lines)
        if (line.uid == visit.player->id && line.kind == TEXT && line.id + minute > visit.now && (!sad || line.id > *sad))
            lately += TextIn(line.text, "") + " ";
    const People::Answer* found = FindAnswer(talk, lately);
    if (!found || found->about != "care") found = FindAnswer(talk, text, AreListening());
    bool care = found && found->about == "care";   // somebody may be in danger: they get an answer even if all members are asleep
    if (care || (found && found->about == "sad")) guild.ran["sad"] = visit.now;
    auto helps = [&](const GuildPlan& plan) { return std::ranges::count(found->lines, TextIn(plan.text, "en"), &People::Line::en) > 0; };
    if (care && std::ranges::any_of(guild.plans, helps)) return;   // each further cry for help would put the answer off
    uint64_t by = FindNamed(text);
    if (care && Online(visit.now).empty())
        for (const GuildMember& member : guild.members)
            if (FindMadeUp(visit, member.uid)) by = member.uid;
    std::vector<GuildPlan> others = std::exchange(guild.plans, {});
    if (found && (found->lines.empty() || (found->about == "asksStanding" && FindStanding(visit, guild))))
        ReactTo(found->about, by);
    else if (found)
        ReactTo("asks", by, found);
    else
        ReactTo(text.find('?') != text.npos ? "asksElse" : "writesElse", by);

    if (care) {   // and no small talk after that
        std::erase_if(others, [](const GuildPlan& plan) { return plan.kind == GuildPlan::Speaks || plan.kind == GuildPlan::Asks; });
        guild.still = visit.now + 30 * minute;
    } else {
        PutOff(others, guild.plans, visit.now);
    }
    guild.plans.insert(guild.plans.begin(), others.begin(), others.end());
}

void Townsfolk::ReactToSticker(int sticker) {
    auto found = std::ranges::find(talk.stickers, sticker, &People::Sticker::sticker);
    if (found == talk.stickers.end()) return;
    if (found->when.empty() || AreListening() || RandomBetween(0, 1) < 0.5f)
        PlanSticker(visit.now + RandomSeconds(5, 15), {guild.last}, 0, found->answer);
    else
        ReactTo(found->when);
}

// ---- Talking among themselves

// Plans up to five lines in the last two days: talk, at times when at least three members were online, and a request for help. Lines of
// these days that no player has read yet count, so that several visits without a look at the chat don't fill it.
void Townsfolk::FillAbsence(uint64_t since) {
    ForgetOldWords();
    uint64_t read = visit.now - 2 * day;
    since = std::max(since, read);                   // after months, the latest talk would otherwise be weeks old
    for (const GuildMember& member : guild.members) read = std::max(read, member.read);
    auto unread = std::ranges::count_if(guild.lines, [&](const GuildLine& line) { return line.id > read; });
    size_t left = 5 - std::min<size_t>(5, static_cast<size_t>(unread));

    std::vector<uint64_t> moments;
    float hours = static_cast<float>(visit.now - since) / hour;
    for (int i = std::min(3, 1 + static_cast<int>(hours / 4)); i > 0; --i)
        moments.push_back(since + static_cast<uint64_t>(RandomBetween(0.3f, hours - 0.1f) * hour));
    std::ranges::sort(moments);
    for (uint64_t at : moments) {
        if (Online(at).size() < 3) continue;
        std::vector<Said> said;
        if (!Feast(at).empty() && RandomBetween(0, 1) < 0.5f) {
            if (auto line = PickLine("feast", at, {guild.last})) said = {*line};
        } else {
            said = PickRemark(at);
        }
        if (said.size() >= left) continue;   // one line is kept for a request for help
        left -= said.size();
        PlanLines(at, said, true);
    }

    if (!HasOpenRequest() && left) AskForHelp(std::max(since, visit.now - static_cast<uint64_t>(RandomBetween(0.1f, 2) * hour)));
}

bool Townsfolk::HasOpenRequest() const {
    return std::ranges::any_of(guild.requests,
                               [&](const GuildRequest& request) { return FindMadeUp(visit, request.uid) && !request.IsFull(); });
}

void Townsfolk::AskForHelp(uint64_t at) {
    std::vector<Speaker> here = Online(at);
    if (here.empty()) return;
    if (auto said = PickLine("ask", at, {guild.last}, 0, nullptr, true))
        PlanLines(at, {*said}, true, GuildPlan::Asks);
    else
        guild.plans.push_back({.at = at, .kind = GuildPlan::Asks, .uid = here[RandomBelow(here.size())].uid});   // without words
}

void Townsfolk::BreakSilence() {
    bool somebodyWill = std::ranges::count(guild.plans, GuildPlan::Speaks, &GuildPlan::kind) > 0;
    if (!guild.still || visit.now < guild.still || somebodyWill) return;
    guild.still = visit.now + 5 * minute;   // postponed whenever one of them writes
    uint64_t& asked = guild.ran["memberWantsHelp"];
    if (!HasOpenRequest() && visit.now > asked + static_cast<uint64_t>(Rule("memberWantsHelp").rest) * second &&
        RandomBetween(0, 1) < 0.4f) {
        asked = visit.now;
        AskForHelp(visit.now);
    } else {
        PlanLines(visit.now, PickRemark(visit.now), true);
    }
}

std::vector<Townsfolk::Said> Townsfolk::PickRemark(uint64_t at) {
    if (RandomBetween(0, 1) < 0.6f)
        if (auto scene = PickScene(at); !scene.empty()) return scene;
    std::optional<Said> said;
    if (RandomBetween(0, 1) < 0.3f) said = PickLine("own", at, {guild.last}, 0, nullptr, true);
    if (!said) said = PickLine("silence", at, {guild.last});
    return said ? std::vector{*said} : std::vector<Said>();
}

// ---- Choosing lines and speakers

void Townsfolk::MarkSaid(const std::string& key) {
    std::erase(guild.said, key);
    guild.said.push_back(key);
}

// What was said over a month ago counts as new again. Otherwise the members would sooner or later answer with nothing but stickers.
void Townsfolk::ForgetOldWords() {
    uint64_t& marked = guild.ran["tenDays"];
    if (visit.now < marked + 10 * day) return;
    marked = visit.now;
    guild.said.emplace_back();
    if (std::ranges::count(guild.said, "") <= 3) return;
    auto end = std::ranges::find(guild.said, "");
    for (auto key = guild.said.begin(); key != end; ++key)
        if (!WasHeard(*key)) guild.heard.push_back(*key);
    guild.said.erase(guild.said.begin(), end + 1);
}

bool Townsfolk::WasHeard(const std::string& key) const { return std::ranges::count(guild.heard, key) > 0; }

std::optional<Townsfolk::Said> Townsfolk::PickOwnSentence(std::vector<Speaker> here, const std::set<uint64_t>& silent, bool onlyNew) {
    std::erase_if(here, [&](const Speaker& each) { return silent.contains(each.uid); });
    auto age = [&](const Speaker& each) { return std::ranges::find(guild.said, each.who->name) - guild.said.begin(); };
    std::ranges::sort(here, {}, age);
    auto fresh = std::ranges::find(here, std::ssize(guild.said), age);   // the first who has not said theirs
    if (fresh != here.end()) here.erase(here.begin(), fresh);
    else if (here.empty() || onlyNew) return std::nullopt;
    else here.resize(1);                                                // said the longest ago
    const Speaker& speaker = here[RandomBelow(here.size())];
    MarkSaid(speaker.who->name);
    return Said{speaker.uid, speaker.who->says};
}

// Picks a line that hasn't been said yet and a member online whose voice it suits, or `by` if given. If all have been said, picks one of
// the oldest, or none if `onlyNew`.
std::optional<Townsfolk::Said> Townsfolk::PickLine(std::string say, uint64_t at, const std::set<uint64_t>& silent, uint64_t by,
                                                   const People::Answer* answer, bool onlyNew) {
    std::vector<Speaker> here = Online(at);
    if (const People::Member* only = FindMadeUp(visit, by)) here = {{by, only}};
    if (here.empty()) return std::nullopt;
    if (say == "own") return PickOwnSentence(here, silent, onlyNew);
    if (say == "feast") say = Feast(at);
    if (say == "greeting") {
        float now = visit.LocalHour(at);
        say = now < 5 || now >= 22 ? "night" : now < 11 ? "morning" : now < 17 ? "day" : "evening";
    }
    std::optional<Standing> standing;
    if (say == "standing") {
        standing = FindStanding(visit, guild);
        if (!standing) return std::nullopt;
        say = standing->say;
    }

    std::vector<const People::Line*> lines;
    for (const People::Line& line : say == "answer" && answer ? answer->lines : talk.lines)
        if (line.say == say || say == "answer") lines.push_back(&line);
    auto suits = [](const People::Line& line, const Speaker& speaker) { return Suits(line, speaker.who->voice); };
    auto anybody = [&](const std::vector<Speaker>& speakers) {
        return [&](const People::Line* line) {
            return std::ranges::any_of(speakers, [&](const Speaker& each) { return suits(*line, each); });
        };
    };
    auto keep = [](auto& list, auto is) {   // removes the others, unless that would leave none
        auto kept = list;
        std::erase_if(kept, [&](const auto& each) { return !is(each); });
        if (!kept.empty()) list = std::move(kept);
    };
    if (by && std::ranges::none_of(lines, anybody(here)))   // the others answer for a child who was asked about the league
        if (auto all = Online(at); std::ranges::any_of(lines, anybody(all))) here = all;
    std::vector<Speaker> others = here;
    std::erase_if(others, [&](const Speaker& speaker) { return silent.contains(speaker.uid); });
    if (std::ranges::any_of(lines, anybody(others))) here = others;
    keep(lines, anybody(here));
    if (lines.empty()) return std::nullopt;

    auto age = [&](const People::Line* line) { return std::ranges::find(guild.said, line->en) - guild.said.begin(); };
    auto isNew = [&](const People::Line* line) { return age(line) == std::ssize(guild.said); };
    auto old = std::ranges::stable_partition(lines, isNew);
    if (old.size() == lines.size()) {
        if (onlyNew) return std::nullopt;
        std::ranges::sort(lines, {}, age);
        lines.resize(1 + lines.size() / 3);
    } else {
        lines.resize(lines.size() - old.size());
        keep(lines, [this](const People::Line* each) { return !WasHeard(each->en); });
    }
    const People::Line& line = *lines[RandomBelow(lines.size())];

    keep(here, [&](const Speaker& speaker) { return suits(line, speaker); });
    std::vector<int> talks;
    for (const Speaker& speaker : here) talks.push_back(std::max(1, speaker.who->talks));
    const Speaker& speaker = here[std::discrete_distribution<size_t>(talks.begin(), talks.end())(dice)];
    MarkSaid(line.en);
    Said said{speaker.uid, TextsOf(line)};
    if (standing)
        for (auto& [locale, text] : said.text) {
            Insert(text, "{place}", std::to_string(standing->place));
            Insert(text, "{rival}", NameIn(visit, *standing->rival, locale));
            Insert(text, "{gap}", std::to_string(standing->gap));
        }
    return said;
}

std::vector<Townsfolk::Said> Townsfolk::Cast(const std::vector<People::Line>& scene, uint64_t at) {
    std::map<int, uint64_t> cast;
    std::vector<Speaker> free = Online(at);
    std::vector<Said> said;
    for (const People::Line& line : scene) {
        if (!cast.contains(line.who)) {
            std::ranges::shuffle(free, dice);
            auto speaker = std::ranges::find_if(free, [&](const Speaker& each) { return Suits(line, each.who->voice); });
            // A founder who has invited nobody would otherwise never hear the story if one of the two others is a child.
            if (speaker == free.end() && line.voice.empty() && guild.members.size() <= 3) speaker = free.begin();
            if (speaker == free.end()) return {};
            cast[line.who] = speaker->uid;
            free.erase(speaker);
        }
        said.push_back({cast[line.who], TextsOf(line)});
    }
    return said;
}

bool Townsfolk::TellStory() {
    constexpr uint64_t pause = 60 * hour;
    std::vector<PlayerGuildData*> listeners;   // all players of the guild, who read the same chat
    size_t chapter = 0;
    uint64_t told = 0;
    for (const GuildMember& member : guild.members) {
        const Player* listener = FindPlayer(visit, member.uid);
        if (!listener) continue;
        PlayerGuildData& data = *listeners.emplace_back(&GuildDataOf(visit, *listener));
        chapter = std::max(chapter, data.chapters);
        if (data.chapterAt <= visit.now) told = std::max(told, data.chapterAt);   // otherwise the clock was ahead
    }
    if (!told) told = GuildDataOf(visit, *visit.player).chapterAt = visit.now;   // begins some days after the player has joined
    if (chapter >= talk.story.size() || visit.now < told + pause) return false;
    std::vector<Said> said = Cast(talk.story[chapter], visit.now);
    if (said.empty()) return false;
    for (PlayerGuildData* data : listeners) {
        data->chapterAt = visit.now;
        data->chapters = chapter + 1;
    }
    uint64_t others = visit.now;                             // nobody talks in between
    for (const GuildPlan& plan : guild.plans)
        if (plan.kind == GuildPlan::Speaks) others = std::max(others, plan.at);
    PlanLines(others + RandomSeconds(20, 40), said, true);
    return true;
}

// A short dialogue that hasn't been heard yet, with members who are online; empty if there is none.
std::vector<Townsfolk::Said> Townsfolk::PickScene(uint64_t at) {
    auto heard = [&](const std::vector<People::Line>& scene) { return std::ranges::count(guild.said, scene.front().en) > 0; };
    std::vector<const std::vector<People::Line>*> fresh;
    for (const auto& scene : talk.scenes)
        if (!scene.empty() && !heard(scene)) fresh.push_back(&scene);
    if (fresh.size() < 10)   // few are left: from now on all of them can be heard again
        for (const auto& scene : talk.scenes)
            if (!scene.empty()) std::erase(guild.said, scene.front().en);
    std::ranges::shuffle(fresh, dice);
    std::ranges::stable_partition(fresh, [this](const auto* scene) { return !WasHeard(scene->front().en); });
    for (const auto* scene : fresh) {
        std::vector<Said> said = Cast(*scene, at);
        if (said.empty()) continue;
        MarkSaid(scene->front().en);
        return said;
    }
    return {};
}

uint64_t Townsfolk::PlanLines(uint64_t at, const std::vector<Said>& said, bool waits, GuildPlan::Kind kind) {
    for (const Said& each : said) {
        People::Texts text;
        for (auto& [locale, words] : each.text) {
            text[locale] = words;
            Insert(text[locale], "{name}", player);
        }
        at += static_cast<uint64_t>((static_cast<float>(text.begin()->second.size()) / 8 + RandomBetween(1, 6)) * second);
        guild.plans.push_back({.at = at, .kind = kind, .uid = each.uid, .text = std::move(text), .waits = waits});
        guild.last = each.uid;
    }
    return at;
}

// From `by` if given, otherwise from a member online, if possible one who isn't in `silent`.
void Townsfolk::PlanSticker(uint64_t at, const std::set<uint64_t>& silent, uint64_t by, int sticker) {
    std::vector<uint64_t> here, others;
    for (const Speaker& each : Online(at)) (silent.contains(each.uid) ? here : others).push_back(each.uid);
    if (!others.empty()) here = others;
    if (here.empty() && !by) return;
    guild.last = by ? by : here[RandomBelow(here.size())];
    guild.plans.push_back({.at = at, .kind = GuildPlan::Speaks, .uid = guild.last, .sticker = sticker});
}

// ---- Joining, helping and liking

void Townsfolk::PlanJoin(uint64_t at, uint64_t uid) {
    guild.plans.push_back({.at = at, .kind = GuildPlan::Joins, .uid = uid});
    if (auto said = PickLine("arrive", at, {}, uid)) PlanLines(at, {*said}, false);
}

void Townsfolk::Help(const GuildRequest& request, int count, uint64_t at) {
    struct Helper {
        bool away;
        float order;
        uint64_t uid;
        auto operator<=>(const Helper&) const = default;
    };
    std::vector<Helper> helpers;
    for (const GuildMember& member : guild.members)
        if (const People::Member* who = FindMadeUp(visit, member.uid); who && member.uid != request.uid)
            helpers.push_back(
                {!who->IsOnline(visit.LocalHour(at)), RandomBetween(0, 1) / static_cast<float>(std::max(1, who->helps)), member.uid});
    std::ranges::sort(helpers);
    helpers.resize(std::min(helpers.size(), static_cast<size_t>(std::max(0, count))));
    at += RandomSeconds(20, 30);
    for (const Helper& helper : helpers) {
        if (helper.away) at += RandomSeconds(10 * 60, 25 * 60);
        guild.plans.push_back({.at = at, .kind = GuildPlan::Helps, .uid = helper.uid, .about = request.id});
        at += RandomSeconds(15, 60);
    }
}

void Townsfolk::Admire(const GuildLine& line) {
    std::vector<Speaker> there = Online(visit.now);
    std::ranges::shuffle(there, dice);
    there.resize(std::min(there.size(), 2 + RandomBelow(4)));
    uint64_t at = visit.now;
    for (const Speaker& each : there)
        guild.plans.push_back({.at = at += RandomSeconds(8, 90), .kind = GuildPlan::Likes, .uid = each.uid, .about = line.id});
}
