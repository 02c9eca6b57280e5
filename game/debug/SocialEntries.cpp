// Friends, guild, invitations, and requests to rate and follow the game.
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/debug/DebugMenu.h"
#include "game/net/APIManager.h"
#include "game/net/FacebookManager.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/social/ShareModel.h"
#include "game/social/guild/GuildHelper.h"
#include "game/ui/windows/UIManager.h"
#include "proto/account.pb.h"
#include "proto/guild_api.pb.h"
#include "proto/others.pb.h"

using namespace Tessaly::Network::API::Protocol;
using DebugMenu::Close, DebugMenu::Tell;

static APIManager& Server() { return APIManager::Instance(); }

static void FinishInvitation() {
    CInviteFinished request;
    request.set_invite_code(StorageManager::Instance().GetStorage<StorageCommon>().InviteCode);
    Server().Send(
        Server(), request, [](const SInviteFinished&) { Tell("The friend has been told"); },
        [](ErrorCode, const std::string& text, const SInviteFinished*) { Tell(text); });
}
static void AddHelper() {
    Server().Send(
        Server(), CDebugAddHelper(), [](const SDebugAddHelper&) { Tell("OK"); },
        [](ErrorCode code, const std::string&, const SDebugAddHelper*) { GuildHelper::Instance().ShowErrorTip(code); });
}
static void AskConfig(const std::string& route, const std::string&) {
    CGetConfig request;
    request.set_route(route.empty() ? "minSupportAppVer" : route);
    Server().Send(
        Server(), request, [](const SGetConfig& reply) { Tell(reply.config().json()); },
        [](ErrorCode, const std::string& text, const SGetConfig*) { Tell(text); });
}
static void OpenCoupon(const std::string& coupon, const std::string&) {
    Close();
    std::string id = coupon.empty() ? "test" + std::to_string(CommonUtils::GetTimeStamp()) : coupon;
    EventManager::TriggerInMainThread(DeepLinkEvent({{"couponId", id}, {"route", "coupon"}}));
}
static void Open(const char* window) {
    Close();
    UIManager::Instance().OpenWindow(window, UIWindowType::PopupTip);
}

static const DebugArea social("Friends", {
    {"Rate us", [] { Open("Common/RateUs"); }},
    {"Follow us", [] { Open("Common/FBLike"); }},
    {"Forget paid invitations", [] { PlayerSave().InviteFriendRewards.Clear(); Tell("OK"); }},
    {"Fulfil an invitation", FinishInvitation},
    {"Invite by any app", [] { Close(); ShareModel::Instance().SystemInvite(); }},
    {"Invite by messenger", [] { Close(); ShareModel::Instance().MessengerInvite(); }},
    {"Ask friends to play", [] { FacebookManager::Instance().AppRequest("Come and cook with me!"); }},
    {"Share a page", [] { FacebookManager::Instance().FeedShare("https://example.com", "Test", "Test", ""); }},
    {"Share an achievement", [] { Close(); ShareModel::Instance().ShareAchievement("A test"); }},
    {"Share a restaurant", "which", [](int map) { Close(); ShareModel::Instance().ShareRestaurant(map); }},
    {"Share a rank", "which", [](int rank) { Close(); ShareModel::Instance().EndlessRankShare(rank); }},
    {"Share a score", "score, anything: a record", [](const std::string& score, const std::string& record) {
         Close();
         ShareModel::Instance().EndlessScoreShare(99, std::atoi(score.c_str()), !record.empty());
     }},
    {"Add a guild helper", AddHelper},
    {"Open a coupon's link", "coupon, or nothing", OpenCoupon},
    {"Show a setting of the server", "route", AskConfig},
});
