// Signing in with an account of somebody else: of the social network, or of the phone's maker.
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
    int channelErrno = 0;                // -1: the text is the service's own
    std::string errmsg;
};

enum class UserPermission { LoginToken = 1, BasicInfo, Publish, FriendList };

// Holds tokens: never logged.
struct UserInfo {
    std::string userId, userName, userToken, email;
    std::string appleIdentityToken, appleAuthorizationCode;
    std::vector<UserPermission> userPermissions;     // what he has allowed since the login
};

// Each question gets one answer, in a later frame: a user only when there is no error. This class answers that there is no
// such service.
class IUserLogin {
public:
    using Answer = std::function<void(const std::optional<UserInfo>& user, const SDKError& error)>;
    using Permissions = std::vector<UserPermission>;

    virtual ~IUserLogin() = default;
    virtual void Login(const Permissions& permissions, Answer answer);         // without a question when there is nothing to ask
    virtual void ReauthToken(const Permissions& permissions, Answer answer);   // asks in any case
    virtual void ChangePermission(const Permissions& permissions, Answer answer);   // more or fewer of them than at the login
    virtual void RefreshUserInfo(Answer answer);                               // his name and address as they are now
    virtual void Logout(Answer answer);
    virtual bool CheckLoggedIn() { return false; }
    virtual std::optional<UserInfo> GetUserInfo() { return std::nullopt; }     // none until a login in this run
};
