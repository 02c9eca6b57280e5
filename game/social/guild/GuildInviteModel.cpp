#include "game/social/guild/GuildInviteModel.h"

#include "engine/motion/Tween.h"
#include "game/config/Text.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/net/APIManager.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/ui/windows/NoticeController.h"
#include "proto/guild_api.pb.h"

using namespace Tessaly::Network::API::Protocol;

CHECK_STEP(TheFirstCheck) {
    GuildHelper::Instance().GetGuildTipsInfo();
    GuildInviteModel::Instance().Fetch();
    return false;
}

// Accepting opens the guild's window; the next steps wait for that one too.
CHECK_STEP(CheckGuildInvite) { return GuildInviteModel::Instance().Show(); }

void GuildInviteModel::Created() {
    constexpr int pause = 30;                                // seconds
    auto isIdle = [] { return CheckChainModel::IsLobbyFree() && !CheckChainModel::Instance().checking() && GuildModel::Instance().Gid() == 0; };
    Tween::Every(1, [this, isIdle] {
        idle = isIdle() ? idle + 1 : 0;
        if (idle > 0 && idle % pause == 0) Fetch([this, isIdle] { if (isIdle()) Show(); });
    }).On(*this);
}

void GuildInviteModel::Fetch(std::function<void()> done) {
    if (!GuildModel::Instance().ShouldShowGuildIcon()) return;
    APIManager::Instance().Send(*this, CGetInviteInfo(), [this, done](const SGetInviteInfo& reply) {
        gid = reply.info().gid();
        name = reply.info().name();
        if (done) done();
    });
}

bool GuildInviteModel::Show() {
    if (name.empty() || GuildModel::Instance().Gid() != 0) return false;
    std::string question = Text("&key.UI_Guild_Dialog_InviteMessage", std::exchange(name, {}));
    NoticeController* notice = NoticeController::Open(*this, {.DescString = question,
                                                              .OKCallback = [this, guild = gid] { Answer(guild, true); },
                                                              .HasCancelButton = true,
                                                              .CancelCallback = [this, guild = gid] { Answer(guild, false); },
                                                              .HasCloseButton = false,
                                                              .IsLockSystemBack = true});
    if (notice) notice->IgnoreTapsBriefly();         // the player may be tapping in the lobby just then
    return notice;
}

// If no answer came, the player may still have joined: then the server's error "already in a guild" to the second request means success.
void GuildInviteModel::Answer(uint64_t guild, bool agree, bool again) {
    if (!agree) Clear();                             // it may have been fetched again before the player answered
    CHandleGuildInvite request;
    request.set_gid(guild);
    request.set_agree(agree);
    auto welcome = [window = agree ? CheckChainModel::Instance().ExpectWindow() : nullptr](const auto& reply) {
        if (reply.has_guild_info()) GuildHelper::Instance().Welcome(reply.guild_info());
    };
    APIManager::Instance().Send(
        *this, request, [welcome](const SHandleGuildInvite& reply) { welcome(reply); },
        [this, guild, agree, again, welcome](ErrorCode code, const std::string&, const SHandleGuildInvite* reply) {
            if (!agree) return;
            if (!reply && !again) return Answer(guild, true, true);
            if (!again || code != ErrorCode::GuildAlreadyInGuildError) return GuildHelper::Instance().ShowErrorTip(code);
            APIManager::Instance().Send(*this, CQueryGuildInfo(), [welcome](const SQueryGuildInfo& reply) { welcome(reply); });
        });
}
