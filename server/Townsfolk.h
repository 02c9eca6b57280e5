// What the made-up members of a guild say and do, and when. They go by the rules of server/people/lines.json; its README tells what
// they make of what a player does. They say hardly anything twice, answer what they are asked, and now and then talk among
// themselves. All of it becomes plans of the guild.
#pragma once

#include "server/Guild.h"

#include <random>
#include <set>

class Townsfolk {
public:
    // At this moment. `player`: whom they speak to.
    Townsfolk(Guild& guild, const Visit& visit, std::string player);

    // Something from the rules: "joins", "hasHelped". `by`: whom it is about, when only he can say it.
    void Happens(std::string_view when, uint64_t by = 0, const People::Answer* answer = nullptr);
    void Hears(std::string_view text);        // a player's line
    void Meanwhile(uint64_t since);           // what was said while no player was there, and who has asked for help
    void BreakSilence();                      // if nobody has said anything for minutes
    void HappensAtFeast();
    void Comes(uint64_t at, uint64_t uid);    // into the guild, with a word
    // Those who are there come first, `helps` 3 before 1.
    void Help(const GuildRequest& request, int count, uint64_t at);
    void Admire(const GuildLine& line);

private:
    struct Speaker {
        uint64_t uid;
        const People::Member* who;
    };
    struct Said {
        uint64_t uid;
        People::Texts text;
    };
    const People::Rule& Rule(std::string_view when) const;
    std::vector<Speaker> Online(uint64_t at) const;
    bool SomebodyAsks() const;                // and could still be helped
    void AskForHelp(uint64_t at);
    std::string Feast(uint64_t at) const;     // empty on an ordinary day

    // With `anew` only what was never said.
    std::optional<Said> Line(std::string say, uint64_t at, const std::set<uint64_t>& silent, uint64_t by = 0, const People::Answer* answer = nullptr,
                             bool anew = false);
    std::optional<Said> OwnSentence(const std::vector<Speaker>& here, const std::set<uint64_t>& silent);
    std::vector<Said> Scene(uint64_t at);
    std::vector<Said> Remark(uint64_t at);    // a scene, somebody's own sentence or a thought
    // One after the other, each as late as it takes to type. The time when the last one is done.
    uint64_t Put(uint64_t at, const std::vector<Said>& said, bool waits, GuildPlan::Kind kind = GuildPlan::Speaks);
    void Note(const std::string& key);

    uint64_t Seconds(float least, float most);   // in milliseconds
    float Between(float least, float most);
    size_t Below(size_t end);

    Guild& guild;
    const Visit& visit;
    const People::Talk& talk;
    std::string player;
    std::mt19937_64 dice;
};

// What a player's line is about: the first answer with one of its words. Null when nobody has one.
const People::Answer* FindAnswer(const People::Talk& talk, std::string_view text);
// In small letters, with single blanks between the words and around them; "ü" is "ue".
std::string PlainWords(std::string_view text);
