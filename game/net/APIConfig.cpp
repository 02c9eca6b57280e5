#include "game/net/APIConfig.h"

#include "game/core/ConfigurationController.h"

#include <algorithm>
#include <span>

namespace {

struct Route {
    std::string_view request;
    APIEntry entry;
};

constexpr Route baseRoutes[] = {
    {"CHeartBeat", {.uri = "/api/heart_beat", .method = "GET"}},
    {"CGetConfig", {.uri = "/client_config", .method = "GET", .ignoreAuth = true}},
    {"CSendEvents", {.uri = "/bi", .gzip = true, .ignoreAuth = true}},
    {"CLogin", {.uri = "/api/account/login", .timeout = 20, .ignoreAuth = true}},
    {"CBindFacebook", {.uri = "/api/account/facebook", .timeout = 20}},
    {"CUnbindFacebook", {.uri = "/api/account/facebook/logout"}},
    {"CBindEmail", {.uri = "/api/account/email"}},
    {"CUnbindEmail", {.uri = "/api/account/email/logout"}},
    {"CBindApple", {.uri = "/api/account/apple"}},
    {"CUnbindApple", {.uri = "/api/account/apple/logout"}},
    {"CInviteFinished", {.uri = "/api/account/invite_finished"}},
    {"CListInvited", {.uri = "/api/account/list_invited", .method = "GET"}},
    {"CBindFirebase", {.uri = "/api/account/bind_firebase"}},
    {"CGetPlayerProperties", {.uri = "/api/account/player_properties", .method = "GET"}},
    {"CGetProfile", {.uri = "/api/profile", .method = "GET"}},
    {"CCreateProfile", {.uri = "/api/profile", .timeout = 20, .gzip = true}},
    {"CUpdateProfile", {.uri = "/api/profile", .method = "PUT", .gzip = true}},
    {"CSendUserComplainMessage", {.uri = "/api/user_complain"}},
    {"CListUserComplainMessage", {.uri = "/api/user_complain", .method = "GET"}},
    {"CCheckUserComplainMessage", {.uri = "/api/user_complain/check", .method = "GET"}},
    {"CListMail", {.uri = "/api/mail", .method = "GET"}},
    {"CClaimMail", {.uri = "/api/mail/claim"}},
    {"CListGifts", {.uri = "/api/gift", .method = "GET"}},
    {"CSendGifts", {.uri = "/api/gift/send"}},
    {"CClaimGifts", {.uri = "/api/gift/claim"}},
    {"CAskGifts", {.uri = "/api/gift/ask"}},
    {"CReplyGifts", {.uri = "/api/gift/reply"}},
    {"CClaimCoupon", {.uri = "/api/coupon/claim"}},
    {"CGetAdMediationConfigs", {.uri = "/api/ad_mediation", .method = "GET"}},
    {"CGetActivities", {.uri = "/api/activity", .method = "GET"}},
    {"CGetResActivities", {.uri = "/api/activity/res_activity", .method = "GET"}},
    {"CListAnnouncements", {.uri = "/announcement", .method = "GET", .ignoreAuth = true}},
    {"CListLeaderboard", {.uri = "/api/leaderboard", .method = "GET"}},
    {"CGetLeaderboardMeInfo", {.uri = "/api/leaderboard/me", .method = "GET"}},
    {"CListLeaderboardFriends", {.uri = "/api/leaderboard/friends", .method = "GET"}},
    {"CUpdateLeaderboard", {.uri = "/api/leaderboard"}},
    {"CUploadFile", {.uri = "/api/helpers/upload_file", .timeout = 30, .gzip = true}},
    {"CGetBundles", {.uri = "/api/bundle_activity", .method = "GET"}},
    {"CGetResBundles", {.uri = "/api/bundle_activity/res_bundles", .method = "GET"}},
    {"CGetNewResBundles", {.uri = "/api/bundle_activity/new_res_bundles", .method = "GET"}},
    {"CGetShopConfig", {.uri = "/api/shop", .method = "GET"}},
    {"CGetTestGroups", {.uri = "/api/account/test_groups", .method = "GET", .timeout = 60}},
    {"CQueryUserInfo", {.uri = "/api/zq9/user/query", .method = "GET"}},
    {"CGetPersonas", {.uri = "/api/personas", .method = "GET"}},
};

constexpr Route chatRoutes[] = {
    {"CGetGuildChats", {.uri = "/api/chat/getguildchats", .method = "GET"}},
    {"CSendGuildChat", {.uri = "/api/chat/sendguildchat"}},
    {"CILikeChat", {.uri = "/api/chat/ilikechat"}},
};

constexpr Route guildRoutes[] = {
    {"CCreateGuild", {.uri = "/api/guild/create"}},
    {"CQueryGuildList", {.uri = "/api/guild/queryguildlist", .method = "GET"}},
    {"CQueryGuildInfo", {.uri = "/api/guild/queryguildinfo", .method = "GET"}},
    {"CInviteJoinGuild", {.uri = "/api/guild/invite"}},
    {"CApplyToJoinGuild", {.uri = "/api/guild/applyjoinguild"}},
    {"CLeaveGuild", {.uri = "/api/guild/leave"}},
    {"CKickGuildMember", {.uri = "/api/guild/kick"}},
    {"CModifyGuildInfo", {.uri = "/api/guild/modify"}},
    {"CAppointGuildManager", {.uri = "/api/guild/appoint"}},
    {"CGetGuildLeaderBoard", {.uri = "/api/guild/leaderboard", .method = "GET"}},
    {"CGetGuildLeagueLevelAward", {.uri = "/api/guild/getleaguelevelaward"}},
    {"CApplyToJoinLeague", {.uri = "/api/guild/applytojoinleague"}},
    {"CGetRecommandPlayerList", {.uri = "/api/guild/recommandplayerlist", .method = "GET"}},
    {"CGetInviteInfo", {.uri = "/api/guild/getinviteinfo", .method = "GET"}},
    {"CHandleGuildInvite", {.uri = "/api/guild/handleinvite"}},
    {"CGetLeagueInfo", {.uri = "/api/guild/getleagueinfo", .method = "GET"}},
    {"CNotifyGuildOpened", {.uri = "/api/guild/guildopen"}},
    {"CCommitGuildTask", {.uri = "/api/guild/committask"}},
    {"CLikeDress", {.uri = "/api/guild/like"}},
    {"CGuildHelp", {.uri = "/api/guild/help"}},
    {"CGuildSendHelp", {.uri = "/api/guild/sendhelp"}},
    {"CGetGuildHelpList", {.uri = "/api/guild/listhelp", .method = "GET"}},
    {"CGetGuildTipsInfo", {.uri = "/api/guild/tips", .method = "GET"}},
    {"CGetGuildHelperList", {.uri = "/api/guild/gethelpers", .method = "GET"}},
    {"CUseGuildHelper", {.uri = "/api/guild/usehelper"}},
    {"CDebugAddHelper", {.uri = "/api/guild/addhelper"}},
};

struct Group {
    std::string_view name;
    std::span<const Route> routes;
};

constexpr Group groups[] = {{"", baseRoutes}, {"ChatAPIConfig", chatRoutes}, {"GuildAPIConfig", guildRoutes}};

}  // namespace

const APIEntry* APIConfig::Find(std::string_view request) {
    const std::string& only = ConfigurationController::Instance().API_Config_Class_Name;
    for (auto& [name, routes] : groups) {
        if (!only.empty() && !name.empty() && name != only) continue;
        auto found = std::ranges::find(routes, request, &Route::request);
        if (found != routes.end()) return &found->entry;
    }
    return nullptr;
}
