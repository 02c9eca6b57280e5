// The social network: signing in, the friends who play too, invitations and shared links.
#pragma once

#include "engine/core/Manager.h"
#include "platform/UserLogin.h"

struct MessengerCard;

struct FacebookFriendInfoModel {
    std::string Id, Name, AvatarUrl;
    std::string Look;                                       // his character, when there is no picture of him: see RoleData
    int AvatarHeight = 0, AvatarWidth = 0;
};

class FacebookManager : public Manager<FacebookManager> {
public:
    using Friends = std::vector<FacebookFriendInfoModel>;

    bool IsLoggedIn() const;
    std::optional<UserInfo> GetUserInfo() const;            // none while signed out
    // Each is answered once, later. Signing in asks the player nothing when he has done so before.
    void Login(IUserLogin::Answer answer);
    void ReauthFacebookToken(IUserLogin::Answer answer);
    void LogOut(IUserLogin::Answer answer);

    // Whether the player's data can be read; he may be asked first. When his access has lapsed altogether, a
    // ReauthFacebookAccessTokenConfirmEvent lets the game offer a new sign-in.
    void RequestFBData(std::function<void(bool usable)> answer);
    // Always a list, empty when there are none or something went wrong; none without a linked account.
    void GetFBFriendInGame(std::function<void(const Friends&)> answer) { AskFriends("me/friends?fields=id,name,picture", std::move(answer)); }
    void GetFBFriendInvitable(std::function<void(const Friends&)> answer) {
        AskFriends("me/invitable_friends?fields=id,name,picture", std::move(answer));
    }

    // What the network makes of these nobody learns.
    void SendRequest(const std::vector<std::string>& ids);  // to the first of them
    void AppRequest(const std::string& message);
    void FeedShare(const std::string& link, const std::string& name, const std::string& description, const std::string& picture);
    bool MessengerShare(const MessengerCard& card);         // whether the messenger took it

    // Reports what the network refused. A lapsed session raises the same event as above.
    void CheckGraphAPIError(const std::string& error, const std::string& text);
    bool ReauthFacebookAccessTokenCareCode = true;          // false: every refused access counts as a lapsed session

private:
    void AskFriends(const std::string& question, std::function<void(const Friends&)> answer);
};
