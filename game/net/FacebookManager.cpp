#include "game/net/FacebookManager.h"

#include "engine/core/Ascii.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/data/MainLoop.h"
#include "game/core/ConfigurationController.h"
#include "game/core/EventManager.h"
#include "game/net/AccountManager.h"
#include "game/net/BIManager.h"
#include "game/net/SDKEvents.h"
#include "platform/OtherApps.h"
#include "platform/SocialAccess.h"

static IUserLogin::Permissions Permissions() {
    const auto& settings = ConfigurationController::Instance();
    IUserLogin::Permissions wanted;
    if (settings.kUserPermissionLoginToken) wanted.push_back(UserPermission::LoginToken);
    if (settings.kUserPermissionBasicInfo) wanted.push_back(UserPermission::BasicInfo);
    if (settings.kUserPermissionPublish) wanted.push_back(UserPermission::Publish);
    if (settings.kUserPermissionFriendList) wanted.push_back(UserPermission::FriendList);
    return wanted;
}

template <class Event>
static void Report(CommonGameEventType type) {
    EventManager::Instance().Raise(Event{});
    BIManager::Instance().SendCommonGameEvent(type);
}

bool FacebookManager::IsLoggedIn() const { return SocialAccess::Instance().CheckLoggedIn(); }
std::optional<UserInfo> FacebookManager::GetUserInfo() const { return SocialAccess::Instance().GetUserInfo(); }
void FacebookManager::Login(IUserLogin::Answer answer) { SocialAccess::Instance().Login(Permissions(), std::move(answer)); }
void FacebookManager::ReauthFacebookToken(IUserLogin::Answer answer) { SocialAccess::Instance().ReauthToken(Permissions(), std::move(answer)); }
void FacebookManager::LogOut(IUserLogin::Answer answer) { SocialAccess::Instance().Logout(std::move(answer)); }

void FacebookManager::RequestFBData(std::function<void(bool)> answer) {
    if (!SocialAccess::Instance().TokenActive()) {
        Report<ReauthFacebookAccessTokenConfirmEvent>(CommonGameEventType::ReauthFacebookAccessTokenConfirm);
        return answer(false);
    }
    if (!SocialAccess::Instance().DataAccessExpired()) return answer(true);
    Report<ReauthFacebookDataAccessPopEvent>(CommonGameEventType::ReauthFacebookDataAccessPop);
    SocialAccess::Instance().Reauthorize([answer = std::move(answer)] {
        bool granted = !SocialAccess::Instance().DataAccessExpired();
        if (granted) Report<ReauthFacebookDataAccessSuccessEvent>(CommonGameEventType::ReauthFacebookDataAccessSuccess);
        else Report<ReauthFacebookDataAccessFailureEvent>(CommonGameEventType::ReauthFacebookDataAccessFailure);
        answer(granted);
    });
}

// ---- Friends

static FacebookManager::Friends ReadFriends(const std::string& text) {
    FacebookManager::Friends friends;
    std::optional<JsonDocument> document = JsonDocument::Parse(text);
    if (!document) return friends;
    for (Json entry : document->Root().FindIgnoringCase("data")) {
        Json picture = entry.FindIgnoringCase("picture").FindIgnoringCase("data");
        friends.push_back({.Id = std::string(entry.FindIgnoringCase("id").Text()),
                           .Name = std::string(entry.FindIgnoringCase("name").Text()),
                           .AvatarUrl = std::string(picture.FindIgnoringCase("url").Text()),
                           .Look = std::string(entry.FindIgnoringCase("look").Text()),
                           .AvatarHeight = static_cast<int>(picture.FindIgnoringCase("height").Int()),
                           .AvatarWidth = static_cast<int>(picture.FindIgnoringCase("width").Int())});
    }
    return friends;
}

void FacebookManager::AskFriends(const std::string& question, std::function<void(const Friends&)> answer) {
    auto none = [answer] { MainLoop::Instance().Post([answer] { answer({}); }); };
    if (!AccountManager::Instance().HasBindFacebook()) return none();
    RequestFBData([this, question, answer, none](bool usable) {
        if (!usable) return none();
        SocialAccess::Instance().AskGraph(question, {}, [this, answer](const std::string& error, const std::string& text) {
            if (!error.empty()) CheckGraphAPIError(error, text);
            answer(error.empty() ? ReadFriends(text) : Friends());
        });
    });
}

void FacebookManager::CheckGraphAPIError(const std::string& error, const std::string& text) {
    BIManager::Instance().SendErrorEvent("FacebookGraphAPIError", fmt::format("error : {} result : {}", error, text));
    std::optional<JsonDocument> document = JsonDocument::Parse(text);
    if (!document) return;
    Json refused = (*document)["error"];
    if (LowerCase(refused["type"].AsPlainText()) != "oauthexception") return;
    bool lapsed = refused["code"].AsPlainText() == "190" && refused["error_subcode"].AsPlainText() == "460";
    if (lapsed || !ReauthFacebookAccessTokenCareCode) EventManager::Instance().Raise(ReauthFacebookAccessTokenConfirmEvent{});
}

// ---- Telling others

void FacebookManager::SendRequest(const std::vector<std::string>& ids) {
    // The id becomes part of a URL.
    if (ids.empty() || ids[0].empty() || ids[0].find_first_not_of("0123456789") != std::string::npos) return;
    SocialAccess::Instance().AskGraph(ids[0] + "/apprequests", {{"action_type", "SEND"}, {"message", "Come play"}},
                                      [](const std::string& error, const std::string&) { Log::Info("app request: {}", error); });
}

void FacebookManager::AppRequest(const std::string& message) { SocialAccess::Instance().InviteFriends(message); }

void FacebookManager::FeedShare(const std::string& link, const std::string& name, const std::string& description, const std::string& picture) {
    SocialAccess::Instance().ShareLink(link, name, description, picture);
}

bool FacebookManager::MessengerShare(const MessengerCard& card) { return OtherApps::Instance().ShareByMessenger(card); }
