// The player's guild, as last loaded on this device, and the tables for all guilds.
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
inline constexpr int C_MaxGuildSmileNumber = 234;            // the most that a guild can require of new members
inline constexpr int C_CreateGuildConsume = 20;              // diamonds
inline constexpr int C_JoinGuildReward = 5;                  // diamonds, once
inline constexpr int64_t C_GuildAssistantCD = 14400;         // seconds between two calls for help

}  // namespace GuildDefine

class GuildModel : public Manager<GuildModel> {
public:
    GuildModel();
    ~GuildModel() override;

    void InitConfigs();
    bool ShouldShowGuildIcon() const;                        // whether guilds are unlocked

    // -- The player's guild. All windows share this record, and change it once the server has agreed.
    uint64_t Gid() const { return gid; }                     // 0: the player is in none
    const std::shared_ptr<Protocol::GuildInfo>& GuildInfo() const { return guild; }   // null until it was loaded; stays after Leave
    void Enter(std::shared_ptr<Protocol::GuildInfo> info);
    void Leave();
    void Forget();                                           // when the player has changed, or the save was replaced
    void SetGid(uint64_t value);                             // as mentioned in an answer of the server
    bool MayBeMember() const;                                // the player is one, or was one and the server hasn't answered yet
    int64_t EnteredAt() const { return enteredAt; }          // when the record came, as GameDay::Now
    int Changes() const { return changes; }                  // counts Enter and Leave, to recognise answers that are outdated
    Protocol::GuildMemberInfo* FindMember(uint64_t uid) const;   // null if not a member

    int64_t NewestChatId = 0, NewestHelpTime = 0;            // as last reported by the server

    // -- Rows of the tables, for ids that come from the server. The comments say what an unknown id gives.
    const ::GuildConfigs& GuildConfigs() const { return *tables; }
    Color BadgeColor(uint32_t id) const;                     // white
    const TaskTypeConfigs& Task(int type) const;             // the row for no task
    const GuildLeagueConfigs& League(int64_t level) const;   // the nearest one
    std::string LevelSprite(int64_t level) const;            // the nearest one's
    std::string EmojiSprite(int id) const;                   // empty
    static std::string CountryName(const std::string& code); // the code; otherwise the name in the player's language

private:
    std::unique_ptr<const ::GuildConfigs> tables;
    std::shared_ptr<Protocol::GuildInfo> guild;
    uint64_t gid = 0;
    bool isGidKnown = false;                                 // the server has said whether the player is in a guild
    int changes = 0;
    int64_t enteredAt = 0;
};
