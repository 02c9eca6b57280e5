// What the made-up members of a guild say and do, and when, by the rules in server/people/lines.json. Its README lists
// how they react to players. They rarely repeat themselves, answer questions, and sometimes talk among themselves.
// Everything here only changes the guild's plans, and what it remembers of earlier talk.
#pragma once

#include "server/Guild.h"

#include <random>
#include <set>

class Townsfolk {
public:
    Townsfolk(Guild& guild, Visit& visit);      // they talk to the player who sent the request

    // Applies a rule: "joins", "hasHelped". `by`: the member it concerns, who speaks first.
    void ReactTo(std::string_view when, uint64_t by = 0, const People::Answer* answer = nullptr);
    void ReactToLine(std::string_view text);    // of a player
    void ReactToSticker(int sticker);           // of a player
    void ReactToFeast();                        // if there is one today
    void FillAbsence(uint64_t since);           // adds talk and a request for help from the time when no player was there
    void BreakSilence();                        // if nobody has spoken for minutes
    bool TellStory();                           // its next chapter, to all players of the guild, if the last one was days ago
    void PlanJoin(uint64_t at, uint64_t uid);   // joins the guild and says something
    // Plans `count` helpers, drawn at random: members who are online come first, and those with higher `helps` more often.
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
    bool AreListening() const;
    uint64_t FindNamed(std::string_view text) const;   // the member online whom the text calls by name; 0 if there is none
    bool HasOpenRequest() const;   // whether one of them could still be helped
    void AskForHelp(uint64_t at);
    std::string Feast(uint64_t at) const;   // key of the feast's lines; empty on an ordinary day

    // With `onlyNew`, only lines that haven't been said for a month.
    std::optional<Said> PickLine(std::string say, uint64_t at, const std::set<uint64_t>& silent, uint64_t by = 0,
                                 const People::Answer* answer = nullptr, bool onlyNew = false);
    std::optional<Said> PickOwnSentence(std::vector<Speaker> here, const std::set<uint64_t>& silent, bool onlyNew);
    std::vector<Said> PickScene(uint64_t at);
    std::vector<Said> Cast(const std::vector<People::Line>& scene, uint64_t at);   // empty if somebody who could play in it is away
    std::vector<Said> PickRemark(uint64_t at);   // a scene, somebody's own sentence or a thought
    // Plans these lines one after the other, each after the time it takes to type. Returns when the last one is done.
    uint64_t PlanLines(uint64_t at, const std::vector<Said>& said, bool waits, GuildPlan::Kind kind = GuildPlan::Speaks);
    void PlanSticker(uint64_t at, const std::set<uint64_t>& silent, uint64_t by, int sticker);
    void MarkSaid(const std::string& key);
    void ForgetOldWords();
    bool WasHeard(const std::string& key) const;

    uint64_t RandomSeconds(float least, float most);   // in ms
    float RandomBetween(float least, float most);
    size_t RandomBelow(size_t end);

    Guild& guild;
    Visit& visit;
    const People::Talk& talk;
    std::string player;
    std::mt19937_64 dice;
};

// The first answer with a word that the player's line contains; null if there is none. `afterSadNews`: "listens" contains all words, "laugh"
// none.
const People::Answer* FindAnswer(const People::Talk& talk, std::string_view text, bool afterSadNews = false);
// In lower case, with single spaces between the words and around them; "ü" becomes "ue", "don't" "dont". An emoji is a word.
std::string PlainWords(std::string_view text);
