// The guilds of this server: those of the town, whose members the server plays (People.h), and those founded by players. Players and
// made-up people can be members of either.
//
// Nothing happens between requests. A guild stores plans of what its members will do, and each request of a member first carries out those
// that are due, as if the guild had been active all the time. Times are milliseconds since 1970.
#pragma once

#include "proto/chat_common.pb.h"
#include "proto/guild_common.pb.h"
#include "server/Answer.h"

struct GuildMember {
    uint64_t uid = 0;
    Tessaly::Network::API::Protocol::GuildMemberType post{};
    uint64_t since = 0;
    uint32_t helps = 0;               // given to others
    uint32_t likes = 0;               // received by a made-up member; a player's are in PlayerGuildData
    std::vector<uint64_t> admirers;   // not used; older files have them
    // -- For players only. What made-up members win is computed: League.h
    uint32_t points = 0;     // in the current league
    uint64_t reported = 0;   // when the player last reported a result for the league's task
    int award = 0, claimed = 0;   // not used; older files have them
    uint64_t claimedAt = 0;       // not used; older files have it
    int told = 0;            // the last league that the player has been told of
    uint64_t read = 0;       // when the player last looked at the chat
    uint32_t levels = 0;     // levels won when the others last commented on them
    bool inherits = false;   // has become leader, but the player hasn't been told yet
    ColumnList Columns() const;
};

struct GuildLine {
    uint64_t id = 0;   // when it was said, in ms; increased if needed, so that later lines have greater ids
    uint64_t uid = 0;
    uint64_t number = 0;   // not used; older files have it
    std::string name;
    Tessaly::Network::API::Protocol::ChatType type{};
    int kind = 0;         // `content_type`
    People::Texts text;   // a player's own words have no locale
    std::vector<uint64_t> likes;
    uint64_t changed = 0;
    ColumnList Columns() const;
};

struct GuildRequest {   // for help
    static constexpr uint64_t Lifetime = 4 * hour;   // until the request lapses; the game makes a player wait as long before the next one
    uint64_t id = 0;    // when it was made, in ms
    uint64_t uid = 0;
    std::string name;
    int target = 0;
    std::vector<uint64_t> helpers;
    uint64_t changed = 0;
    bool IsFull() const { return static_cast<int>(helpers.size()) >= target; }
    ColumnList Columns() const;
};

struct GuildPlan {
    enum Kind { Speaks, Asks, Helps, Likes, Joins };   // Asks: for help, in words
    uint64_t at = 0;
    Kind kind = Speaks;
    uint64_t uid = 0;     // the member who acts
    uint64_t about = 0;   // id of the request or chat line that this is about
    People::Texts text;
    int sticker = 0;      // in place of words
    bool waits = false;   // lets an answer to a player go first
    ColumnList Columns() const;
};

struct Guild {
    static constexpr const char* Folder = "guilds";
    uint64_t id = 0;
    int town = 0;               // id in server/people/guilds.json; 0: founded by a player
    uint64_t known = 0;         // number of the town's members who have joined so far; any added to the table later follow
    People::Texts name, text;   // set by players; if empty, the town's guild uses those of its table
    Tessaly::Network::API::Protocol::GuildBadgeInfo badge;
    Tessaly::Network::API::Protocol::GuildJoinType join{};
    uint32_t smile = 0;   // smiles needed to join
    std::string location = "ALL";
    std::vector<GuildMember> members;

    std::vector<GuildLine> lines;
    std::vector<GuildRequest> requests;
    std::vector<GuildPlan> plans;   // what the members will do
    uint64_t seen = 0;              // time of the last request from a member, to the minute

    // -- The league
    int tier = 0, change = 0;   // `change`: how the last league moved the guild: -1, 0 or 1
    uint32_t left = 0;          // points in this league of members who have left since
    bool joined = false;        // takes part
    std::string news;           // rule for the members' comment on the last league, "leagueUp"; empty once it is made

    // -- Memory of Townsfolk
    std::vector<std::string> said;           // oldest first: a line's English text, or a member's name for their own sentence;
                                             // an empty text every ten days
    std::vector<std::string> heard;          // the same from earlier months: members rather say what nobody has heard yet
    OrderedMap<std::string, uint64_t> ran;   // when each rule was last applied
    uint64_t still = 0;                      // when a member will break the silence
    uint64_t last = 0;                       // who spoke last
    ColumnList Columns() const;

    static constexpr size_t MaxMembers = 20, MaxManagers = 4;
    bool IsFull() const { return members.size() >= MaxMembers; }
    bool HasAllManagers() const;
    GuildMember* Find(uint64_t uid);
    GuildLine& AddLine(uint64_t at, uint64_t uid, std::string speaker, People::Texts text);
    GuildRequest& AskForHelp(uint64_t at, uint64_t uid, const std::string& asker);
    // Also adds a notice to the chat.
    GuildMember& Join(uint64_t at, uint64_t uid, const std::string& newcomer);
    // Also adds a notice. If the leader leaves, the longest-serving manager takes over, or else the longest-serving member.
    void Leave(uint64_t at, uint64_t uid, const std::string& leaver);
    void AddNotice(uint64_t at, Tessaly::Network::API::Protocol::GuildSystemMesaageType kind, const std::string& about);
};

// A member's help in one level, after the player has asked for it.
struct HelperChef {
    std::string id, name, look;
    ColumnList Columns() const;
};

// A player's reward for a finished league. It stays theirs if they leave the guild.
struct LeagueReward {
    int league = 0;
    int tier = 0, change = 0;   // tier in which the guild played, and its rise (1) or fall (-1) at the end
    uint64_t claimedAt = 0;     // 0: not yet claimed
    ColumnList Columns() const;
};

// What a player keeps when they leave a guild.
struct PlayerGuildData {
    static constexpr const char* Folder = "townlife";
    static constexpr size_t MostChefs = 24;   // the game lets a player with up to 19 helpers ask for more, and 5 may come
    static constexpr size_t MostRewards = 8, MostReports = 30;
    uint64_t id = 0;
    uint64_t player = 0;
    uint64_t opened = 0;              // when the player could first join a guild; 0: not yet
    uint64_t left = 0;                // when the player last left a guild
    uint64_t invitedBy = 0;           // guild whose invitation the player hasn't answered; 0: none
    std::string refused;              // the day on which the player last declined a town guild's invitation
    uint32_t helped = 0, likes = 0;   // received from others
    std::vector<HelperChef> chefs;
    std::vector<LeagueReward> rewards;   // the oldest first
    std::vector<uint64_t> reports;       // ids, given by the game, of the player's last results for the guild's task
    size_t chapters = 0;                 // of the story that guilds tell: how many the player has heard
    uint64_t chapterAt = 0;              // when they told the last one
    ColumnList Columns() const;
};
PlayerGuildData& GuildDataOf(Visit& visit, const Player& player);
// Rewards that the player hasn't claimed, and claimed ones whose reply the game may have missed.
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

// A guild and one of its members.
struct GuildSeat {
    Guild* guild = nullptr;
    GuildMember* member = nullptr;
    explicit operator bool() const { return member; }
};

// Null if it is a player or nobody has this id.
const People::Member* FindMadeUp(const Visit& visit, uint64_t uid);
// All guilds. The first call creates those of the town.
Store<Guild>& Guilds(Visit& visit);
// The guild that this person is a member of, as stored: due plans have not been carried out.
GuildSeat FindSeat(Visit& visit, uint64_t uid);
// The same for the player who sent the request, after carrying out everything due in the guild.
GuildSeat UpdateOwnGuild(Visit& visit);
// Makes the player who sent the request a member.
GuildMember& AdmitPlayer(Visit& visit, Guild& guild);
std::string NameIn(const Visit& visit, const Guild& guild, const std::string& locale);
bool HasPlayers(const Visit& visit, const Guild& guild);
// Whether this person can join another guild. Made-up people leave a founded guild that has no players left.
bool CanJoinGuild(Visit& visit, uint64_t uid);
// A town guild is shown to players whose language it speaks, and to all once it has players.
bool IsShownIn(const Visit& visit, const Guild& guild, const std::string& locale);

// Counts the help and gives the player who asked for it a helper for later levels.
void AddHelp(Visit& visit, Guild& guild, GuildRequest& request, uint64_t helper, uint64_t at);
// Counts one like from each person.
void AddLike(Visit& visit, Guild& guild, GuildLine& line, uint64_t uid);
void Fill(Tessaly::Network::API::Protocol::GuildHelpInfo& info, const GuildRequest& request);

// In the reader's language. A player's words are the same for everybody.
std::string TextIn(const People::Texts& text, const std::string& locale);
