// The guilds of this server: those of the town, whose members it plays (People.h), and those that players have founded. In both of
// them players and made-up people are members alike.
//
// Nobody does anything while no request comes. A guild keeps what is going to happen in it, and each request of a member first lets
// happen what is due; so all is as if it had gone on all the time. Times are milliseconds since 1970.
#pragma once

#include "proto/chat_common.pb.h"
#include "proto/guild_common.pb.h"
#include "server/Answer.h"

struct GuildMember {
    uint64_t uid = 0;
    Tessaly::Network::API::Protocol::GuildMemberType post{};
    uint64_t since = 0;
    uint32_t helps = 0;               // given
    uint32_t likes = 0;               // of somebody made up; a player keeps his own
    std::vector<uint64_t> admirers;   // not used; older files have them
    // -- Of players only. What others have won is reckoned: League.h
    uint32_t points = 0;     // in this league
    uint64_t reported = 0;   // when he last won some
    int award = 0, claimed = 0;   // not used; older files have them
    uint64_t claimedAt = 0;       // the same
    int told = 0;            // the last league of whose begin he has heard
    uint64_t read = 0;       // when he last looked at the chat
    uint32_t levels = 0;     // that he had won when they last spoke of it
    bool inherits = false;   // leads now, and does not know it yet
    ColumnList Columns() const;
};

struct GuildLine {
    uint64_t id = 0;   // its time; a later line has a greater one
    uint64_t uid = 0;
    uint64_t number = 0;   // not used; older files have it
    std::string name;
    Tessaly::Network::API::Protocol::ChatType type{};
    int kind = 0;         // `content_type`
    People::Texts text;   // of a player: in his words, for everybody
    std::vector<uint64_t> likes;
    uint64_t changed = 0;
    ColumnList Columns() const;
};

struct GuildRequest {   // for help
    static constexpr uint64_t Stands = 4 * hour;   // as long as the game lets him wait for the next one
    uint64_t id = 0;    // its time
    uint64_t uid = 0;
    std::string name;
    int target = 0;
    std::vector<uint64_t> helpers;
    uint64_t changed = 0;
    bool Full() const { return static_cast<int>(helpers.size()) >= target; }
    ColumnList Columns() const;
};

struct GuildPlan {
    enum Kind { Speaks, Asks, Helps, Likes, Joins };   // Asks: for help, with words
    uint64_t at = 0;
    Kind kind = Speaks;
    uint64_t uid = 0;     // who
    uint64_t about = 0;   // the request, or the line
    People::Texts text;
    int sticker = 0;      // in place of words
    bool waits = false;   // lets an answer to a player go first
    ColumnList Columns() const;
};

struct Guild {
    static constexpr const char* Folder = "guilds";
    uint64_t id = 0;
    int town = 0;               // the guild of the town that this is; 0: a player's
    uint64_t known = 0;         // how many of its people have come in; who is added to the table later comes then
    People::Texts name, text;   // of a player's: in his words
    Tessaly::Network::API::Protocol::GuildBadgeInfo badge;
    Tessaly::Network::API::Protocol::GuildJoinType join{};
    uint32_t smile = 0;   // to join
    std::string location = "ALL";
    std::vector<GuildMember> members;

    std::vector<GuildLine> lines;
    std::vector<GuildRequest> requests;
    std::vector<GuildPlan> plans;   // what is going to happen
    uint64_t seen = 0;              // the last request of a member

    // -- The league
    int tier = 0, change = 0;   // by the last one
    uint32_t left = 0;          // points of those who are gone
    bool joined = false;        // takes part
    std::string news;           // what they will say of its end

    // -- What Townsfolk goes by
    std::vector<std::string> said;           // the oldest first, in English; for somebody's own sentence his name
    OrderedMap<std::string, uint64_t> ran;   // when each rule was last gone by
    uint64_t still = 0;                      // when somebody breaks the silence
    uint64_t last = 0;                       // who has spoken last
    ColumnList Columns() const;

    static constexpr size_t MaxMembers = 20;
    bool IsFull() const { return members.size() >= MaxMembers; }
    GuildMember* Find(uint64_t uid);
    GuildLine& AddLine(uint64_t at, uint64_t uid, std::string speaker, People::Texts text);
    GuildRequest& AskForHelp(uint64_t at, uint64_t uid, const std::string& asker);
    // With a line of the chat that says so.
    GuildMember& Join(uint64_t at, uint64_t uid, const std::string& newcomer);
    // The same. When the leader goes, the oldest manager leads, else the oldest member.
    void Leave(uint64_t at, uint64_t uid, const std::string& leaver);
    void AddNotice(uint64_t at, Tessaly::Network::API::Protocol::GuildSystemMesaageType kind, const std::string& about);
};

// One level's help by somebody who has answered a call.
struct HelperChef {
    std::string id, name, look;
    ColumnList Columns() const;
};

// What a finished league has brought somebody, wherever he is by now.
struct LeagueReward {
    int league = 0;
    int tier = 0, change = 0;   // in which his guild played, and what became of it
    uint64_t claimedAt = 0;     // 0: he has not had it yet
    ColumnList Columns() const;
};

// What guilds and their members know of a player.
struct TownLife {
    static constexpr const char* Folder = "townlife";
    static constexpr size_t MostChefs = 24;   // the game lets him call as long as he has less than 20, and then five may come
    static constexpr size_t MostRewards = 8, MostReports = 30;
    uint64_t id = 0;
    uint64_t player = 0;
    uint64_t opened = 0;              // since when he can be in a guild
    uint64_t left = 0;                // when he has left the last one
    uint64_t invitedBy = 0;           // a guild whose leader waits for his answer
    std::string refused;              // the day on which he last said no to the town
    uint32_t helped = 0, likes = 0;   // by others
    std::vector<HelperChef> chefs;
    std::vector<LeagueReward> rewards;   // the oldest first
    std::vector<uint64_t> reports;       // the last levels that counted for his guild, by the numbers that the game gives them
    ColumnList Columns() const;
};
TownLife& LifeOf(Visit& visit, const Player& player);
// Those that he has not had yet, and those whose answer he may have missed.
std::vector<LeagueReward> RewardsOf(Visit& visit, const Player& player);
template <class Reply>
void FillRewards(Reply& reply, Visit& visit) {
    for (const LeagueReward& reward : RewardsOf(visit, *visit.player)) {
        auto& sent = *reply.add_rewards();
        sent.set_league_id(reward.league);
        sent.set_level(static_cast<uint32_t>(reward.tier));
        sent.set_level_change(reward.change);
    }
}

// A guild and the place in it of somebody.
struct GuildSeat {
    Guild* guild = nullptr;
    GuildMember* member = nullptr;
    explicit operator bool() const { return member; }
};

// Null for players, and when nobody has this number.
const People::Member* FindMadeUp(const Visit& visit, uint64_t uid);
// All guilds. At the first call the town's open.
Store<Guild>& Guilds(Visit& visit);
// Where he is a member, as it stands in the record.
GuildSeat FindSeat(Visit& visit, uint64_t uid);
// The same for who asks, and all that is due has happened there.
GuildSeat TakeSeat(Visit& visit);
// Who asks belongs there from now on.
GuildMember& Enter(Visit& visit, Guild& guild);
std::string NameIn(const Visit& visit, const Guild& guild, const std::string& locale);
bool HasPlayers(const Visit& visit, const Guild& guild);
// Whether he could come into another guild. Whom the server plays does not stay in one that players have founded and left.
bool IsFree(Visit& visit, uint64_t uid);
// Guilds of the town speak one language or both. Players find one another in any.
bool IsSeenIn(const Visit& visit, const Guild& guild, const std::string& locale);

// The asker gets a helper for his next levels.
void AddHelp(Visit& visit, Guild& guild, GuildRequest& request, uint64_t helper, uint64_t at);
// Once from each.
void AddLike(Visit& visit, Guild& guild, GuildLine& line, uint64_t uid);
void Fill(Tessaly::Network::API::Protocol::GuildHelpInfo& info, const GuildRequest& request);

// In the reader's language; a player's words are the same in all.
std::string TextIn(const People::Texts& text, const std::string& locale);
