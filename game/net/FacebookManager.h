// The social network: signing in, the friends who play too, invitations and shared links.
#pragma once

#include "engine/core/Manager.h"
#include "platform/UserLogin.h"

struct MessengerCard;

struct FacebookFriendInfoModel {
    std::string Id, Name, AvatarUrl;
    std::string Look;                                       // the friend's character, for those without a picture: see RoleData
    int AvatarHeight = 0, AvatarWidth = 0;
};

class FacebookManager : public Manager<FacebookManager> {
public:
    using Friends = std::vector<FacebookFriendInfoModel>;

    bool IsLoggedIn() const;
    std::optional<UserInfo> GetUserInfo() const;            // none while signed out
    // Each is answered once, later. Login asks the player nothing if they are signed in already.
    void Login(IUserLogin::Answer answer);
    void ReauthFacebookToken(IUserLogin::Answer answer);
    void LogOut(IUserLogin::Answer answer);

    // Answers whether the player's data can be read; the player may be asked first. If their sign-in has expired, a
    // ReauthFacebookAccessTokenConfirmEvent lets the game offer a new one.
    void RequestFBData(std::function<void(bool usable)> answer);
    // Both always answer with a list. It is empty if there are no friends, if no account is linked or its data can't be read, and after
    // an error.
    void GetFBFriendInGame(std::function<void(const Friends&)> answer) { AskFriends("me/friends?fields=id,name,picture", std::move(answer)); }
    void GetFBFriendInvitable(std::function<void(const Friends&)> answer) {
        AskFriends("me/invitable_friends?fields=id,name,picture", std::move(answer));
    }

    // The game never learns what comes of these.
    void SendRequest(const std::vector<std::string>& ids);  // to the first of them
    void AppRequest(const std::string& message);
    void FeedShare(const std::string& link, const std::string& name, const std::string& description, const std::string& picture);
    bool MessengerShare(const MessengerCard& card);         // whether the messenger took it

    // Reports an error of the social network to analytics. If the sign-in has expired, raises the same event as RequestFBData.
    void CheckGraphAPIError(const std::string& error, const std::string& text);
    bool ReauthFacebookAccessTokenCareCode = true;          // false: every refused access counts as an expired sign-in

private:
    void AskFriends(const std::string& question, std::function<void(const Friends&)> answer);
};
