// Where each request goes on the game server: one table, read by the game and by the stand-in server. A new request is
//
//     message CListMail {}  message SListMail { ... }     in proto/mail.proto
//     its line                                            in the table below
//     ANSWER(ListMail) { ... }                            in server/answers/Mail.cpp: see server/Answer.h
//
// The game sends it with APIManager::Send. To use a message, include "proto/mail.pb.h"; all are in Tessaly::Network::API::Protocol.
#pragma once

#include <algorithm>
#include <string_view>

struct APIEntry {
    std::string_view request;           // the name of its message; that of the reply begins with "S" instead
    std::string_view uri;
    std::string_view method = "POST";   // only sent as a header, as every request is a POST
    int timeout = 10;                   // seconds, unless the settings give more
    bool gzip = false;                  // the message may be long, and is compressed then
    bool ignoreAuth = false;            // needs no login
};

inline constexpr APIEntry APIEntries[] = {
    {.request = "CHeartBeat", .uri = "/api/heart_beat", .method = "GET"},
    {.request = "CGetConfig", .uri = "/client_config", .method = "GET", .ignoreAuth = true},
    {.request = "CSendEvents", .uri = "/bi", .gzip = true, .ignoreAuth = true},
    {.request = "CLogin", .uri = "/api/account/login", .timeout = 20, .ignoreAuth = true},
    {.request = "CBindFacebook", .uri = "/api/account/facebook", .timeout = 20},
    {.request = "CUnbindFacebook", .uri = "/api/account/facebook/logout"},
    {.request = "CBindEmail", .uri = "/api/account/email"},
    {.request = "CUnbindEmail", .uri = "/api/account/email/logout"},
    {.request = "CBindApple", .uri = "/api/account/apple"},
    {.request = "CUnbindApple", .uri = "/api/account/apple/logout"},
    {.request = "CInviteFinished", .uri = "/api/account/invite_finished"},
    {.request = "CListInvited", .uri = "/api/account/list_invited", .method = "GET"},
    {.request = "CBindFirebase", .uri = "/api/account/bind_firebase"},
    {.request = "CGetPlayerProperties", .uri = "/api/account/player_properties", .method = "GET"},
    {.request = "CGetProfile", .uri = "/api/profile", .method = "GET"},
    {.request = "CCreateProfile", .uri = "/api/profile", .timeout = 20, .gzip = true},
    {.request = "CUpdateProfile", .uri = "/api/profile", .method = "PUT", .gzip = true},
    {.request = "CSendUserComplainMessage", .uri = "/api/user_complain"},
    {.request = "CListUserComplainMessage", .uri = "/api/user_complain", .method = "GET"},
    {.request = "CCheckUserComplainMessage", .uri = "/api/user_complain/check", .method = "GET"},
    {.request = "CListMail", .uri = "/api/mail", .method = "GET"},
    {.request = "CClaimMail", .uri = "/api/mail/claim"},
    {.request = "CListGifts", .uri = "/api/gift", .method = "GET"},
    {.request = "CSendGifts", .uri = "/api/gift/send"},
    {.request = "CClaimGifts", .uri = "/api/gift/claim"},
    {.request = "CAskGifts", .uri = "/api/gift/ask"},
    {.request = "CReplyGifts", .uri = "/api/gift/reply"},
    {.request = "CClaimCoupon", .uri = "/api/coupon/claim"},
    {.request = "CGetAdMediationConfigs", .uri = "/api/ad_mediation", .method = "GET"},
    {.request = "CGetActivities", .uri = "/api/activity", .method = "GET"},
    {.request = "CGetResActivities", .uri = "/api/activity/res_activity", .method = "GET"},
    {.request = "CListAnnouncements", .uri = "/announcement", .method = "GET", .ignoreAuth = true},
    {.request = "CListLeaderboard", .uri = "/api/leaderboard", .method = "GET"},
    {.request = "CGetLeaderboardMeInfo", .uri = "/api/leaderboard/me", .method = "GET"},
    {.request = "CListLeaderboardFriends", .uri = "/api/leaderboard/friends", .method = "GET"},
    {.request = "CUpdateLeaderboard", .uri = "/api/leaderboard"},
    {.request = "CUploadFile", .uri = "/api/helpers/upload_file", .timeout = 30, .gzip = true},
    {.request = "CGetBundles", .uri = "/api/bundle_activity", .method = "GET"},
    {.request = "CGetResBundles", .uri = "/api/bundle_activity/res_bundles", .method = "GET"},
    {.request = "CGetNewResBundles", .uri = "/api/bundle_activity/new_res_bundles", .method = "GET"},
    {.request = "CGetShopConfig", .uri = "/api/shop", .method = "GET"},
    {.request = "CGetTestGroups", .uri = "/api/account/test_groups", .method = "GET", .timeout = 60},
    {.request = "CQueryUserInfo", .uri = "/api/zq9/user/query", .method = "GET"},
    {.request = "CGetPersonas", .uri = "/api/personas", .method = "GET"},
    {.request = "CGetGuildChats", .uri = "/api/chat/getguildchats", .method = "GET"},
    {.request = "CSendGuildChat", .uri = "/api/chat/sendguildchat"},
    {.request = "CILikeChat", .uri = "/api/chat/ilikechat"},
    {.request = "CCreateGuild", .uri = "/api/guild/create"},
    {.request = "CQueryGuildList", .uri = "/api/guild/queryguildlist", .method = "GET"},
    {.request = "CQueryGuildInfo", .uri = "/api/guild/queryguildinfo", .method = "GET"},
    {.request = "CInviteJoinGuild", .uri = "/api/guild/invite"},
    {.request = "CApplyToJoinGuild", .uri = "/api/guild/applyjoinguild"},
    {.request = "CLeaveGuild", .uri = "/api/guild/leave"},
    {.request = "CKickGuildMember", .uri = "/api/guild/kick"},
    {.request = "CModifyGuildInfo", .uri = "/api/guild/modify"},
    {.request = "CAppointGuildManager", .uri = "/api/guild/appoint"},
    {.request = "CGetGuildLeaderBoard", .uri = "/api/guild/leaderboard", .method = "GET"},
    {.request = "CGetGuildLeagueLevelAward", .uri = "/api/guild/getleaguelevelaward"},
    {.request = "CApplyToJoinLeague", .uri = "/api/guild/applytojoinleague"},
    {.request = "CGetRecommandPlayerList", .uri = "/api/guild/recommandplayerlist", .method = "GET"},
    {.request = "CGetInviteInfo", .uri = "/api/guild/getinviteinfo", .method = "GET"},
    {.request = "CHandleGuildInvite", .uri = "/api/guild/handleinvite"},
    {.request = "CGetLeagueInfo", .uri = "/api/guild/getleagueinfo", .method = "GET"},
    {.request = "CNotifyGuildOpened", .uri = "/api/guild/guildopen"},
    {.request = "CCommitGuildTask", .uri = "/api/guild/committask"},
    {.request = "CLikeDress", .uri = "/api/guild/like"},
    {.request = "CGuildHelp", .uri = "/api/guild/help"},
    {.request = "CGuildSendHelp", .uri = "/api/guild/sendhelp"},
    {.request = "CGetGuildHelpList", .uri = "/api/guild/listhelp", .method = "GET"},
    {.request = "CGetGuildTipsInfo", .uri = "/api/guild/tips", .method = "GET"},
    {.request = "CGetGuildHelperList", .uri = "/api/guild/gethelpers", .method = "GET"},
    {.request = "CUseGuildHelper", .uri = "/api/guild/usehelper"},
    {.request = "CDebugAddHelper", .uri = "/api/guild/addhelper"},
};

// FindRoute("CListMail") or FindRoute("GET", "/api/mail"); null when there is none.
constexpr const APIEntry* FindRoute(std::string_view request) {
    auto found = std::ranges::find(APIEntries, request, &APIEntry::request);
    return found == std::end(APIEntries) ? nullptr : found;
}
constexpr const APIEntry* FindRoute(std::string_view method, std::string_view uri) {
    for (const APIEntry& route : APIEntries)
        if (route.method == method && route.uri == uri) return &route;
    return nullptr;
}

static_assert(std::ranges::all_of(APIEntries, [](const APIEntry& each) {
    return FindRoute(each.request) == &each && FindRoute(each.method, each.uri) == &each;
}), "two requests share their name, or method and address");
