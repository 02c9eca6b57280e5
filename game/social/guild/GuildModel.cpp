#include "game/social/guild/GuildModel.h"

#include "game/character/role/RoleManager.h"
#include "game/config/ConfigFile.h"
#include "game/config/GameConfigManager.h"
#include "game/config/GuildConfigs.h"
#include "game/config/Text.h"
#include "game/core/DebugFlags.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/social/PlayerInfoModel.h"
#include "game/social/guild/GuildAssistantModel.h"
#include "game/social/guild/GuildInviteModel.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/CareerUtils.h"
#include "proto/guild_common.pb.h"

GuildModel::GuildModel() : tables(std::make_unique<::GuildConfigs>()) {}
GuildModel::~GuildModel() = default;

void GuildModel::InitConfigs() {
    if (auto fresh = ConfigFile("Configs/CommonConfig/guild").Read<::GuildConfigs>()) tables = std::move(fresh);
}

bool GuildModel::ShouldShowGuildIcon() const { return DebugFlags::Current().AllFeatures || CommonUtils::IsOpenAfter(1022); }

// ---- The player's guild

// What the player wears now: the server learns of new clothes only with the player's next save.
static void Dress(Protocol::GuildMemberInfo* own) {
    const Role* cook = RoleManager::Instance().mainRole();
    if (!cook || !own) return;
    RoleData look = cook->Data();
    own->set_dress(RoleData{.gender = look.gender, .parts = look.parts, .colors = look.colors, .useShopSuit = look.useShopSuit}.Write());
}

void GuildModel::Enter(std::shared_ptr<Protocol::GuildInfo> info) {
    guild = std::move(info);
    Dress(FindMember(CurrentPlayerId()));
    SetGid(guild->base_info().gid());
    enteredAt = GameDay::Now();
    ++changes;
    StorageGuild& save = PlayerSave().Guild;
    save.Joined = true;
    save.Level = static_cast<int>(guild->base_info().level());
    RedPointCenter::Instance().Set("guild.new", 0);
}

void GuildModel::Leave() {
    SetGid(0);
    ++changes;
    PlayerSave().Guild.Level = 0;
    PlayerSave().GuildRank.LeagueId = 0;
    for (const char* news : {"guild.chat", "guild.league_start"}) RedPointCenter::Instance().Set(news, 0);   // only for members
}

// Closes the guild's window first, since late answers would look for the guild; also its invitations, where the player may have signed in.
void GuildModel::Forget() {
    for (const char* path : {"Guild/GuildInviteUI", "Guild/GuildMainUI"}) UIManager::Instance().CloseWindow(path);
    gid = 0;
    isGidKnown = false;
    ++changes;
    guild.reset();
    NewestChatId = NewestHelpTime = 0;
    GuildLeagueModel::Instance().Clear();
    GuildAssistantModel::Instance().Clear();
    GuildInviteModel::Instance().Clear();
    PlayerInfoModel::Instance().Clear();
}

void GuildModel::SetGid(uint64_t value) {
    gid = value;
    isGidKnown = true;
}

bool GuildModel::MayBeMember() const { return gid != 0 || (!isGidKnown && PlayerSave().Guild.Joined); }

Protocol::GuildMemberInfo* GuildModel::FindMember(uint64_t uid) const {
    if (!guild) return nullptr;
    return FindRow(*guild->mutable_members(), [uid](const Protocol::GuildMemberInfo& member) { return member.base_info().uid() == uid; });
}

// ---- Rows

Color GuildModel::BadgeColor(uint32_t id) const {
    const BadgeColorConfig* row = FindRow(tables->BadgeColor, static_cast<int>(id), &BadgeColorConfig::Id);
    return row ? CommonUtils::HexToColor(row->Color) : Color();
}

const TaskTypeConfigs& GuildModel::Task(int type) const {
    static const TaskTypeConfigs unknown;
    constexpr int noTask = 99;
    const TaskTypeConfigs* row = FindRow(tables->TaskType, type, &TaskTypeConfigs::Type);
    if (!row) row = FindRow(tables->TaskType, noTask, &TaskTypeConfigs::Type);
    return row ? *row : unknown;
}

static int64_t ClampTier(int64_t level) { return std::clamp<int64_t>(level, 0, 6); }

const GuildLeagueConfigs& GuildModel::League(int64_t level) const {
    static const GuildLeagueConfigs unknown;
    const GuildLeagueConfigs* row = FindRow(tables->GuildLeague, static_cast<int>(ClampTier(level)), &GuildLeagueConfigs::level);
    return row ? *row : unknown;
}

std::string GuildModel::LevelSprite(int64_t level) const { return fmt::format("GuildAtlas:ui_guild_dan_icon_0{}", ClampTier(level)); }

std::string GuildModel::EmojiSprite(int id) const {
    const GuildEmojiConfig* row = FindRow(tables->GuildEmoji, id, &GuildEmojiConfig::Id);
    return row ? "GuildAtlas:" + row->Emoji : "";
}

std::string GuildModel::CountryName(const std::string& code) {
    const CountryConfig* row = FindRow(GameConfigManager::Instance().CountryConfigs, code, &CountryConfig::CountryCode);
    return row ? Text(row->Country) : code;
}
