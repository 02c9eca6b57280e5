// Everybody whom the server plays: members of guilds and what they say, friends, and the writers of letters. They are tables in
// server/people that anybody may change; a new member or line is just another row.
//
//     for (const People::Letter& letter : visit.settings.people.Of<People::Letters>().letters) ...
#pragma once

#include "proto/guild_common.pb.h"
#include "proto/mail.pb.h"
#include "server/Stores.h"

namespace People {

using Texts = OrderedMap<std::string, std::string>;   // by locale; some texts have only one

struct Look {                             // as RoleData: what differs from the clothes that everybody starts with
    int gender = 0;
    OrderedMap<int, int> parts, colors;
    ColumnList Columns() const;
};

struct Member {
    std::string name, post, voice;        // post: LEADER, MANAGER, NORMAL
    int level = 0;                        // id of the last level won when the player began
    float wins = 0;                       // levels a day
    std::vector<int> online;              // pairs of hours, from and to
    int talks = 0, helps = 0;             // 1 to 3: how often they speak, how soon they help
    Look look;
    Texts says;                           // said only by this member
    ColumnList Columns() const;

    float HoursAway(float hour) const;    // since the member was last online; 0: is online now
    bool IsOnline(float hour) const { return HoursAway(hour) <= 0; }
};

struct Guild {
    int id = 0, strength = 0;
    std::string join;                     // PUBLIC, PRIVATE
    bool invites = false;                 // its members invite players who are in no guild
    Tessaly::Network::API::Protocol::GuildBadgeInfo badge;
    Texts name, text;
    std::vector<Member> members;
    ColumnList Columns() const;
};
struct Guilds {
    static constexpr const char* File = "guilds.json";
    std::string about;
    std::vector<Guild> guilds;
    std::vector<Member> alone;            // in no guild; they join guilds founded by players
    ColumnList Columns() const;
};

struct Line {
    std::string say, voice, en, de;
    int who = 0;                          // in a scene: lines with the same number have the same speaker
    ColumnList Columns() const;
};
struct Rule {
    std::string when;
    std::vector<std::string> say;
    std::vector<int> first, next;         // seconds before the first and each further line, at least and at most
    int rest = 0;
    int sticker = 0;                      // may be sent once all words for this occasion have been said
    bool waits = false;
    ColumnList Columns() const;
};
struct Feast {
    std::string say, begin, end;          // "12-24" each year, "2027-03-26" once
    ColumnList Columns() const;

    bool Runs(std::string_view today) const;   // "2026-12-24"
};
struct Sticker {                          // one that a player sends; `when`: the rule that it triggers, `answer`: one that may come back
    int sticker = 0, answer = 0;
    std::string when;
    ColumnList Columns() const;
};
struct Answer {
    std::string about;                    // the topic; if it has no lines, the name of the rule to apply
    std::vector<std::string> words, harmless;   // `harmless`: phrases in which the words mean something else
    std::vector<Line> lines;
    ColumnList Columns() const;
};
struct Talk {
    static constexpr const char* File = "lines.json";
    std::string about;
    Texts voices;
    std::vector<Rule> rules;
    std::vector<Sticker> stickers;
    std::vector<Feast> feasts;
    std::vector<Line> lines;
    std::vector<Answer> answers;
    std::vector<std::vector<Line>> scenes;
    std::vector<std::vector<Line>> story;   // its chapters
    ColumnList Columns() const;
};

struct Letter {
    std::string name, feast;
    std::optional<int> day;
    Tessaly::Network::API::Protocol::Mail mail;
    ColumnList Columns() const;
};
struct Letters {
    static constexpr const char* File = "letters.json";
    std::string about;
    std::vector<Letter> letters;
    ColumnList Columns() const;
};

struct Friend : Member {
    std::string id, about;
    int gives = 0, asks = 0;              // hours of the day from which they give energy and ask for it
    std::vector<int> answers;             // seconds before they reply, one of these
    std::vector<Letter> cards;
    ColumnList Columns() const;
};
struct Friends {
    static constexpr const char* File = "friends.json";
    std::string about;
    std::vector<Friend> friends;
    ColumnList Columns() const;
};

struct Coupon {
    std::string id;
    int left = 0;                         // how many players can claim it; 0: all
    uint64_t until = 0;                   // milliseconds since 1970; 0: no limit
    Texts title, message;
    OrderedMap<std::string, uint32_t> rewards;   // by the names in the game's rewards table
    ColumnList Columns() const;
};
struct Coupons {
    static constexpr const char* File = "coupons.json";
    std::string about;
    std::vector<Coupon> coupons;
    ColumnList Columns() const;
};

struct SupportAnswer {
    std::string about, en, de;
    std::vector<std::string> words;
    ColumnList Columns() const;
};
struct Support {
    static constexpr const char* File = "support.json";
    std::string about;
    Texts first;
    std::vector<SupportAnswer> answers;
    ColumnList Columns() const;
};

// The tables of one folder, each read when it is first used. A table is empty if there is no folder or the file
// cannot be read; the server then plays nobody.
class Tables {
public:
    Tables(std::string folder = {}) : folder(std::move(folder)) {}

    template <class Table>
    const Table& Of() const {
        std::shared_ptr<const void>& table = read[Table::File];
        if (!table) table = std::make_shared<const Table>(folder.empty() ? Table() : Read<Table>(folder + "/" + Table::File));
        return *static_cast<const Table*>(table.get());
    }

private:
    template <class Table>
    static Table Read(const std::string& path);

    std::string folder;
    mutable std::map<std::string_view, std::shared_ptr<const void>> read;
};

// A made-up person's id is 10000 + 100 x their guild + their place in its list. People without a guild count
// as guild 0, friends as guild 99.
constexpr int FriendsGuild = 99;
uint64_t Uid(int guild, size_t place);
uint64_t GuildOf(uint64_t uid);
const Member* Find(const Tables& people, uint64_t uid);     // null if nobody made up has this id
const Guild* FindGuild(const Tables& people, int id);

}  // namespace People
