// Signing in with an external account: of the social network, or of the phone's maker.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

enum SDKErrorCode {
    kErrorSuccess, kErrorHasInProgress, kErrorNetworkError, kErrorUserCanceled, kErrorParameterError, kErrorUnknown,
    kErrorPluginMalformed, kErrorNotSupported, kErrorChannelError, kErrorNotInitialize, kErrorNotLogin, kErrorTokenExpired,
    kErrorTargetNotFound, kErrorDelayed, kErrorNotReady, kErrorAppleCredentialsRevoked
};

struct SDKError {
    int err = kErrorSuccess;
    int channelErrno = 0;                // -1: `errmsg` is the service's own message
    std::string errmsg;
};

enum class UserPermission { LoginToken = 1, BasicInfo, Publish, FriendList };

// Contains tokens: never log it.
struct UserInfo {
    std::string userId, userName, userToken, email;
    std::string appleIdentityToken, appleAuthorizationCode;
    std::vector<UserPermission> userPermissions;     // granted since the login
};

// Each call gets one answer, in a later frame, with a user only if there is no error. This base class answers that the service is not
// supported, except to Logout, which succeeds.
class IUserLogin {
public:
    using Answer = std::function<void(const std::optional<UserInfo>& user, const SDKError& error)>;
    using Permissions = std::vector<UserPermission>;

    virtual ~IUserLogin() = default;
    virtual void Login(const Permissions& permissions, Answer answer);         // asks the player only if needed
    virtual void ReauthToken(const Permissions& permissions, Answer answer);   // always asks the player
    virtual void ChangePermission(const Permissions& permissions, Answer answer);   // asks for other permissions than at login
    virtual void RefreshUserInfo(Answer answer);                               // updates name and email address
    virtual void Logout(Answer answer);
    virtual bool CheckLoggedIn() { return false; }
    virtual std::optional<UserInfo> GetUserInfo() { return std::nullopt; }     // nullopt before a login in this run and after a logout
};
