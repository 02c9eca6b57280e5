/*
 * Connects the guild's windows, the server and GuildModel, and draws the figures, heads and badges
 * of members. EnterGuild asks the server and opens either the guild or the list of guilds to join;
 * the other requests update the model, the red point and the saved counts, and ShowErrorTip comes
 * back to EnterGuild when an error shows that the windows are out of date. Looks are loaded
 * separately: SetRole and SetHead note on the node what it should show and queue a task, Step
 * starts the tasks, and a late result is used only if the node still wants that look.
 */
#include "game/social/guild/GuildHelper.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GuildConfigs.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/OwnedBy.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/services/GuildEvent.h"
#include "game/services/ItemChange.h"
#include "game/services/ZIRA.h"
#include "game/social/PlayerInfoModel.h"
#include "game/social/guild/GuildEvents.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/social/guild/GuildMainUIController.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/GuildRequest.h"
#include "game/social/guild/form/GuildFormController.h"
#include "game/social/guild/form/GuildJoinCreateController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/ClientMgr.h"
#include "proto/Messages.h"
#include "proto/guild_api.pb.h"
#include "proto/zq9_api.pb.h"

#include <climits>

using namespace Tessaly::Network::API::Protocol;

// ---- The way in

// A late answer must not open a window over a level.
static bool MayOpenGuild() { return !UIManager::Instance().IsChangingScene() && !ClientMgr::Instance().IsInGame(); }

// Also closes the windows over it: they are about a guild that the player has left.
static void CloseGuildWindows() {
    // The guild's main window goes last, after those that lie over it.
    for (const char* path : {"Guild/GuildEditBadgeUI", "Guild/SelectNation", "Guild/GuildChangeUI", "Guild/GuildInviteUI",
                             "Guild/GuildInformationUI", "Guild/GuildMainUIChatRequestSpeedUI", "Guild/GuildTopUI", "Guild/GuildDanHelp",
                             "Guild/GuildPromoteUI", "Common/PlayerInformationUI", "Guild/GuildMainUI"})
        UIManager::Instance().CloseWindow(path);
}

static void TellNewLeader(const SQueryGuildInfo& reply) {
    // Zero means that there is no new leader, so it must not be compared with the player's id.
    if (reply.new_leader() != 0 && reply.new_leader() == CurrentPlayerId())
        NoticeController::Open(GuildHelper::Instance(), {.DescString = Text("&key.UI_Guild_Dialog_Inherit")});
}

void GuildHelper::EnterGuild(int tab, bool ask) {
    int request = ++latestRequest;
    // If the wait runs out, the counter moves on, so both callbacks below see an outdated
    // `request` and do nothing to the windows.
    WaitingManager::Instance().OpenWindow(30, 1, *this, [this] { ++latestRequest; });
    APIManager::Instance().Send(
        *this, CQueryGuildInfo(),
        [this, tab, ask, request, window = CheckChainModel::Instance().ExpectWindow()](const SQueryGuildInfo& reply) {
            // Stands before the check because the rewards are taken even from an answer that comes
            // too late to open a window.
            GuildLeagueModel::Instance().SetRewards(reply.rewards());
            if (request != latestRequest) return;            // the wait has timed out, or the player has asked again
            WaitingManager::Instance().CloseWindow();
            if (!MayOpenGuild()) return;
            if (reply.has_guild_info()) {
                UIManager::Instance().CloseWindow("Guild/GuildJoinCreate");
                GuildMainUIController::Open(std::make_shared<GuildInfo>(reply.guild_info()), tab, ask);
            } else {
                CloseGuildWindows();
                GuildJoinCreateController::Open({reply.guild_list().begin(), reply.guild_list().end()});
            }
            // Comes after the windows have been opened, so that the notice isn't opened before
            // them.
            TellNewLeader(reply);
        },
        [this, request](ErrorCode code, const std::string&, const SQueryGuildInfo*) {
            // The wait window may belong to a newer request by now, so an outdated error must not
            // close it.
            if (request != latestRequest) return;
            WaitingManager::Instance().CloseWindow();
            ShowErrorTip(code);
        });
}

// Opening the guild's window again closes the windows over it, which the player may be using, so it waits for those to close.
void GuildHelper::ReloadGuild() {
    UIWindow* guildWindow = UIManager::Instance().GetUIWindow("Guild/GuildMainUI");
    UIWindow* front = UIManager::Instance().Front();
    if (!guildWindow) return;
    if (guildWindow == front || !front) return EnterGuild();
    // Several calls during one wait lead to a single reload.
    if (std::exchange(reloadPending, true)) return;
    UIManager::Instance().WhenClosed(front->WindowName(), *this, [this] {
        // Reset before the call, which would otherwise stop at the check above. The call looks at
        // the front window anew: with two windows over the guild's, it waits for the first, then
        // for the second, and then reloads.
        reloadPending = false;
        ReloadGuild();
    });
}

void GuildHelper::RefreshGuild() {
    APIManager::Instance().Send(*this, CQueryGuildInfo(), [](const SQueryGuildInfo& reply) {
        // An answer without a guild gives an id of 0, which would equal the model's 0 for a player
        // without one; the second condition rules that out.
        if (reply.guild_info().base_info().gid() != GuildModel::Instance().Gid() || !GuildModel::Instance().Gid()) return;
        GuildModel::Instance().Enter(std::make_shared<GuildInfo>(reply.guild_info()));
        GuildMainUIController::Refresh();
        // The model is brought up to date even during a level; only the notice is left out.
        if (MayOpenGuild()) TellNewLeader(reply);
    });
}

// The price is paid once the guild exists.
void GuildHelper::CreateGuild(const GuildBaseInfo& about) {
    AskGuild(*this, GuildFormController::Fill<CCreateGuild>(about), [this](const SCreateGuild& reply) {
        DiamondModel::Instance().CostDiamond(GuildDefine::C_CreateGuildConsume, {ItemChangeReason::BuyEnergy});
        Welcome(reply.guild_info());
    });
}

// The list of guilds stays below until the guild's window covers it: so neither the restaurant shows in between, nor what waits for a free
// lobby.
void GuildHelper::Welcome(const GuildInfo& guild) {
    // Without an id the answer holds no usable guild, so the server is asked for it.
    if (guild.base_info().gid() == 0) return EnterGuild();
    auto info = std::make_shared<GuildInfo>(guild);
    if (MayOpenGuild()) {
        GuildMainUIController::Open(info);
    } else {
        // No window opens during a level or a scene change, so the guild is put into the model
        // directly.
        GuildModel::Instance().Enter(info);
        GuildLeagueModel::Instance().GetBaseInfo();          // the level being played may count for the guild already
    }
    Tween::After(0.3f, [] { UIManager::Instance().CloseWindow("Guild/GuildJoinCreate"); }).On(*this);
    // SendBi sends nothing while the model has no guild, so this has to follow the branches above.
    SendBi(GuildEventType::GuildMembersJoin);
}

// If no answer came, the help may still have counted: then the server's error "already helped" to the second request means success.
void GuildHelper::Help(uint64_t call, uint64_t member, HelpAnswer answer, bool again) {
    CGuildHelp request;
    request.set_hid(call);
    // Shared by the two ways to succeed, a plain answer and a repeat that the server refuses as
    // already done, so that each help counts once.
    auto counts = [this, member] {
        StorageGuild& save = PlayerSave().Guild;
        save.HelpOtherCount = save.HelpOtherCount + 1;
        EventDispatcher::Raise(GuildHelpOtherEvent{});
        SendBi(GuildEventType::GuildMembersHelpOthers, member);
    };
    APIManager::Instance().Send(
        *this, request,
        [counts, answer](const SGuildHelp& reply) {
            counts();
            answer(ErrorCode::Success, &reply);
        },
        [=, this](ErrorCode code, const std::string&, const SGuildHelp* reply) {
            // Without a reply the request is sent once more; `again` prevents a third. "Already
            // helped" in answer to the first request remains an error, since that help was counted
            // earlier or not at all by this call.
            if (!reply && !again) return Help(call, member, answer, true);
            bool helped = again && code == ErrorCode::GuildHelpRepeatError;
            if (helped) counts();
            // A help confirmed by the second request is reported as Success with a null reply, so
            // `answer` has to cope with that.
            answer(helped ? ErrorCode::Success : code, nullptr);
        });
}

void GuildHelper::GetGuildTipsInfo() {
    if (!GuildModel::Instance().ShouldShowGuildIcon()) return;
    APIManager::Instance().Send(*this, CGetGuildTipsInfo(), [this, asked = GuildModel::Instance().Changes()](const SGetGuildTipsInfo& reply) {
        GuildModel& guild = GuildModel::Instance();
        if (guild.Changes() != asked) return;   // the player has joined or left since
        guild.NewestChatId = static_cast<int64_t>(reply.lastest_chat_id());
        guild.NewestHelpTime = static_cast<int64_t>(reply.lastest_help_time());
        // RefreshChatRedPoint reads the guild's id and both newest values, so they are set before
        // it is called.
        guild.SetGid(reply.gid());
        GuildLeagueModel::Instance().SetRewards(reply.rewards());
        RefreshChatRedPoint();
        if (reply.help() > INT_MAX) return;   // it would complete the achievement for helps
        Saved<int>& known = PlayerSave().Guild.HelpSelfCount;
        // The server sends a total, while the event needs the increase: with 5 saved and 8
        // received, `more` is 3 and 8 is saved. The difference has to be taken before `known` is
        // overwritten.
        int helped = static_cast<int>(reply.help()), more = helped - known;
        known = helped;
        EventDispatcher::Raise(GuildHelpSelfEvent{more});
    });
}

void GuildHelper::RefreshChatRedPoint() {
    const GuildModel& guild = GuildModel::Instance();
    const StorageGuild& seen = PlayerSave().Guild;
    // Either a newer chat message or a newer call for help is enough, but outside a guild the
    // point stays off.
    RedPointCenter::Instance().Set("guild.chat", guild.Gid() != 0 && (seen.LastChatId < guild.NewestChatId || seen.LastHelpTime < guild.NewestHelpTime));
}

void GuildHelper::ShowErrorTip(ErrorCode code) {
    // Codes below 50 share the text about the connection; a code of 57 looks for
    // "UI_Guild_Error_57". If Text gives the key itself back, there is no such text and no tip is
    // shown.
    std::string key = static_cast<int>(code) < 50 ? "UI_Common_NoInternet_Tips" : fmt::format("UI_Guild_Error_{}", static_cast<int>(code));
    if (Text(key) != key) CommonUtils::ShowCommonTip(key);
    if (code == ErrorCode::GuildNoPrivilegeError) RefreshGuild();   // the player's post has changed
    // These errors mean that the player's membership isn't what the windows show. EnterGuild then
    // opens the right one, but only if a guild window is open and no other wait is in progress.
    bool stale = code == ErrorCode::GuildNoGuildError || code == ErrorCode::GuildNotSameGuildError || code == ErrorCode::GuildAlreadyInGuildError;
    UIManager& windows = UIManager::Instance();
    if (stale && !WaitingManager::Instance().IsOpening() &&
        (windows.GetUIWindow("Guild/GuildMainUI") || windows.GetUIWindow("Guild/GuildJoinCreate")))
        EnterGuild();
}

void GuildHelper::SendBi(GuildEventType type, uint64_t targetId) {
    const auto& guild = GuildModel::Instance().GuildInfo();
    const auto& league = GuildLeagueModel::Instance().BaseInfo();
    if (!guild) return;
    // Without league data, the task type is sent as the name of PASS_COUNT.
    ZIRA::Instance().SendEvent(GuildEvent{.guildEventType = type,
                                          .guildId = std::to_string(guild->base_info().group_id()),
                                          .guildNum = std::to_string(guild->base_info().member_count()),
                                          .guildTaskType = EnumName(league ? league->task_type() : PASS_COUNT),
                                          .guildPlayerId2 = std::to_string(targetId)});
}

// A call in the future was made while the clock was ahead, and doesn't count. A minute allows for two clocks that differ.
int64_t GuildHelper::GetAssistantEndTime(int64_t start) const {
    constexpr int64_t minute = 60;
    // Now() is in milliseconds, `start` in seconds. At second 950 a start of 1000 still counts, as
    // 1000 is below 1010; at second 900 it doesn't, and the result is 0. With a cooldown of 600
    // and 100 seconds of speed-up, a start of 1000 ends at 1500.
    if (start > GameDay::Now() / 1000 + minute) return 0;
    return start + GuildDefine::C_GuildAssistantCD - PlayerSave().Guild.AssistantSpeedTime;
}

// ---- Figures and heads

namespace {

// The look that a node should show now. It is destroyed with the node.
struct ShownLook : Component {
    // A dress, or the player's id as text while SetHead waits to learn the dress.
    std::string look;
    Ref<Node> figure;
};

bool StillShows(const Ref<Node>& node, const std::string& look) {
    const ShownLook* shown = node ? node->Get<ShownLook>() : nullptr;
    return shown && shown->look == look;
}

}  // namespace

void GuildHelper::SetRole(Node& parent, const std::string& dress) {
    ShownLook& shown = parent.GetOrAdd<ShownLook>();
    if (shown.look == dress) return;
    // Clears the old look too, so it must come before the new one is set. Tasks queued for the old
    // look then fail StillShows and are dropped.
    ReleaseRole(parent);
    shown.look = dress;
    tasks.push_back({parent, dress, true});
}

void GuildHelper::ReleaseRole(Node& parent) {
    ShownLook* shown = parent.Get<ShownLook>();
    if (!shown) return;
    shown->look.clear();
    if (Ref<Node> figure = std::exchange(shown->figure, {})) figure->Destroy();
}

void GuildHelper::SetHead(Image& image, const std::string& dress) {
    // Set even when the head is known, so that an earlier load for this image can't replace it
    // later.
    image.Owner().GetOrAdd<ShownLook>().look = dress;
    auto known = heads.find(dress);
    // An unknown head clears the override, or the image would keep showing the previous player
    // until the load ends.
    image.SetOverride(known == heads.end() ? nullptr : known->second);
    if (known == heads.end()) tasks.push_back({image.Owner(), dress, false});
}

void GuildHelper::SetHead(Image& image, uint64_t uid) {
    // The player's own look is known without an answer from the server, and may be newer than the guild's.
    const auto* own = uid == CurrentPlayerId() ? RoleManager::Instance().mainRole() : nullptr;
    if (own) return SetHead(image, own->Data().Write());
    if (const GuildMemberInfo* member = GuildModel::Instance().FindMember(uid)) return SetHead(image, member->dress());
    // The id stands in for the look until the dress is known. If the image is given to someone
    // else first, the text differs and the answer is ignored.
    std::string look = std::to_string(uid);
    image.Owner().GetOrAdd<ShownLook>().look = look;
    image.SetOverride(nullptr);
    PlayerInfoModel::Instance().GetUserInfo(uid, OwnedBy(image, [this, look, shown = Ref<Image>(image)](PlayerInfoModel::Info info) {
        if (info && StillShows(shown->Owner(), look)) SetHead(*shown, info->dress());
    }));
}

// Loads one per frame, and skips rows that show somebody else by now.
void GuildHelper::Step() {
    while (!tasks.empty()) {
        Task next = std::move(tasks.front());
        tasks.pop_front();
        // Outdated tasks don't use up the frame: if the first two of three are outdated, the third
        // starts at once.
        if (!StillShows(next.target, next.look)) continue;
        Show(next);
        return;
    }
}

void GuildHelper::Show(const Task& task) {
    if (task.figure) {
        RoleManager::Instance().CreateTempRoleAsync(task.look, [task](Node* figure) {
            if (!figure || !StillShows(task.target, task.look)) return;
            ShownLook& shown = *task.target->Get<ShownLook>();
            // Going from look A to B and back to A queues A twice, and both tasks pass the check;
            // the first figure to arrive is kept.
            if (shown.figure) return;
            task.target->AddChild(*figure);
            shown.figure = *figure;
        });
        return;
    }
    RoleManager::Instance().GetTempIconAsync(task.look, [task](SpriteRef head) {
        if (!head) return;
        // Kept even if the image shows somebody else by now, so the next SetHead with this look
        // needs no load.
        Instance().heads[task.look] = head;
        if (StillShows(task.target, task.look)) task.target->Get<Image>()->SetOverride(head);
    });
}

void GuildHelper::Clear() { heads.clear(); }

// ---- Badges

void GuildHelper::SetBadgeIcon(Node& badge, const GuildBadgeInfo& info) {
    const ::GuildConfigs& tables = GuildModel::Instance().GuildConfigs();
    auto draw = [&](const char* group, const std::vector<BadgeConfig>& shapes, uint32_t shape, uint32_t color) {
        Node* layer = badge.Find(group);
        const BadgeConfig* row = FindRow(shapes, static_cast<int>(shape), &BadgeConfig::Id);
        if (!row && !shapes.empty()) row = &shapes.front();   // a newer version may have more shapes
        if (!layer || !row) return;
        layer->Find("IconImage")->Get<Image>()->SetSprite("GuildAtlas:" + row->White);
        Image& tinted = *layer->Find("IconColorImage")->Get<Image>();
        bool colored = row->Type && !row->Color.empty();
        // Set both ways, because the same badge node may have shown a shape with a coloured part
        // before.
        tinted.Owner().SetActive(colored);
        if (!colored) return;
        tinted.SetSprite("GuildAtlas:" + row->Color);
        tinted.SetTint(GuildModel::Instance().BadgeColor(color));
    };
    draw("OutGroup", tables.BadgeOut, info.bg_icon(), info.bg_color());
    draw("InnerGroup", tables.BadgeIn, info.fr_icon(), info.fr_color());
}
