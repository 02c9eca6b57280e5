// The player's guild, as far as it was shown on this device, and the tables of all guilds.
#pragma once

#include "engine/core/Color.h"
#include "engine/core/Manager.h"
#include "game/social/guild/GuildMessages.h"

#include <memory>
#include <string>

struct GuildConfigs;
struct GuildLeagueConfigs;
struct TaskTypeConfigs;

namespace GuildDefine {

inline constexpr int C_MaxGuildMemberCount = 20;
inline constexpr int C_MaxGuildSmileNumber = 234;            // that a guild can ask for
inline constexpr int C_CreateGuildConsume = 20;              // diamonds
inline constexpr int C_JoinGuildReward = 5;                  // diamonds, once
inline constexpr int64_t C_GuildAssistantCD = 14400;         // seconds between two calls for help

}  // namespace GuildDefine

class GuildModel : public Manager<GuildModel> {
public:
    GuildModel();
    ~GuildModel() override;

    void InitConfigs();
    bool ShouldShowGuildIcon() const;                        // open to the player

    // -- The player's guild. The windows share one record of it, and change it when the server has agreed.
    uint64_t Gid() const { return gid; }                     // 0: the player is in none
    const std::shared_ptr<Protocol::GuildInfo>& GuildInfo() const { return guild; }   // null until its window was open
    void Enter(std::shared_ptr<Protocol::GuildInfo> info);
    void Leave();
    void Forget();                                           // another player's save has come
    void SetGid(uint64_t value);                             // what the server says by the way
    bool MayBeMember() const;                                // he is, or was, and the server has not told yet
    int64_t EnteredAt() const { return enteredAt; }          // when the record came, as GameDay::Now
    int Changes() const { return changes; }                  // entered and left so often: an answer asked for before is old
    Protocol::GuildMemberInfo* FindMember(uint64_t uid) const;   // null when he is not in it

    int64_t NewestChatId = 0, NewestHelpTime = 0;            // that the server has told of

    // -- Rows of the tables, for numbers that come from others: each has an answer to one that it does not know.
    const ::GuildConfigs& GuildConfigs() const { return *tables; }
    Color BadgeColor(uint32_t id) const;                     // white
    const TaskTypeConfigs& Task(int type) const;             // the row for no task
    const GuildLeagueConfigs& League(int64_t level) const;   // the nearest one
    std::string LevelSprite(int64_t level) const;            // likewise
    std::string EmojiSprite(int id) const;                   // empty
    static std::string CountryName(const std::string& code); // the code; else in the player's language

private:
    std::unique_ptr<const ::GuildConfigs> tables;
    std::shared_ptr<Protocol::GuildInfo> guild;
    uint64_t gid = 0;
    bool told = false;                                       // by the server, whether he is in one
    int changes = 0;
    int64_t enteredAt = 0;
};
