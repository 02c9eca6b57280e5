// Signing in with the phone's own account, where the phone has one.
#pragma once

#include "engine/core/Manager.h"
#include "platform/UserLogin.h"

class AppleLoginManager : public Manager<AppleLoginManager> {
public:
    bool IsCurrentPlatformSupported() const;
    bool CanShowAppleLogin() const;         // supported, and the player has none linked

    std::optional<UserInfo> GetUserInfo() const;
    // Answered once, later.
    void Login(IUserLogin::Answer answer);
    void LogOut(IUserLogin::Answer answer);
};
