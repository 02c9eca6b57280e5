// The player's session with the game server.
#pragma once

#include "engine/core/Manager.h"

#include <string>

enum class LoginStatus {
    LOGOUT,          // no session
    LOGIN_LOCKING,   // a login is under way; requests wait for it
    LOGIN,
    TOKEN_EXPIRED,   // about to be renewed; requests wait for it
};

class AccountManager : public Manager<AccountManager> {
public:
    bool HasLogin() const { return loginStatus == LoginStatus::LOGIN; }
    void Clear();                  // forgets the session

    // The server refused the token, or the one that renews it.
    void OnTokenExpire();
    void OnRefreshTokenExpire();

    LoginStatus loginStatus = LoginStatus::LOGOUT;
    std::string token;             // empty when there is none
};
