// The player's session with the game server: opened with the id of this device, renewed by itself, kept for the next start.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/Signal.h"

#include <memory>
#include <string>

namespace Tessaly::Network::API::Protocol {
class CLogin;
class SLogin;
}

enum class ErrorCode : int;

enum class LoginStatus {
    LOGOUT,          // no session
    LOGIN_LOCKING,   // a login is under way; requests wait for it
    LOGIN,
    TOKEN_EXPIRED,   // about to be renewed; requests wait for it
};

class AccountManager : public Manager<AccountManager> {
public:
    AccountManager();
    ~AccountManager() override;

    bool HasLogin() const { return loginStatus == LoginStatus::LOGIN; }

    // The player wants to play. Answers later, unless `owner` is gone: true when there is a session and the save is in step with
    // the server's. From now on a lost session comes back by itself.
    void Login(Object& owner, std::function<void(bool)> callback);
    void Login() { Login(*this, {}); }
    void Clear();                      // forgets the session

    // -- Linked accounts, with which the player finds his progress on another device.
    bool HasBindFacebook() const;
    void BindFacebook(Object& owner, std::function<void(bool)> callback, std::function<void()> cancelled = {});

    // The server refused the token, or the one that renews it: that means another device has taken over the account.
    void OnTokenExpire();
    void OnRefreshTokenExpire();

    LoginStatus loginStatus = LoginStatus::LOGOUT;
    std::string token;                 // never logged; empty when there is none

private:
    using CLogin = Tessaly::Network::API::Protocol::CLogin;
    using SLogin = Tessaly::Network::API::Protocol::SLogin;

    void Created() override;
    void Step() override;

    void AutoLogin();
    void LoginWithDeviceId();
    void Relogin();
    void SendLogin(CLogin& request);
    void OnLoginSuccess(const SLogin& reply);
    void OnLoginFailure(ErrorCode code, const std::string& text);
    void UpdateStorageAfterLogin(const SLogin& reply);

    std::string refreshToken;
    std::unique_ptr<SLogin> loginResult;   // of this run's last login
    Signal<bool> waiting;                  // who asked for the login that is under way
    bool loginCalled = false;              // the player wants a session
    float autoLoginTimer = 0;              // seconds without one
    double nextRenewal = 0;                // not before this real time
};
