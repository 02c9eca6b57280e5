// The player's session with the game server. It is opened with a linked account, or else with this device's id, renewed automatically
// and kept for the next start.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/Signal.h"

#include <memory>
#include <string>

namespace Tessaly::Network::API::Protocol {
class CLogin;
class SLogin;
}

struct UserInfo;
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

    // Called when the player wants to play. Calls back later, unless `owner` is gone: with true if there is a session and the save is in
    // step with the server's; a player who still has a session need not wait for that. A player with a linked account may be asked to sign
    // in. From now on a lost session is renewed automatically, until another device takes over the account.
    void Login(Object& owner, std::function<void(bool)> callback);
    void Login() { Login(*this, {}); }
    void LoginWithEmailAndPassword(Object& owner, const std::string& email, const std::string& password, std::function<void(bool)> callback);
    void Clear();                      // forgets the session

    // -- Linked accounts, which let the player continue on another device. If the account has a game already, the device goes on as that
    // player, and the guest's own game is out of reach. Each call is answered once, later, unless `owner` is gone: by
    // `cancelled`, if given, when the player has closed the sign-in; otherwise with true or false.
    bool HasBindFacebook() const;
    bool HasBindApple() const;
    bool HasBindEmail() const;
    std::string GetFacebookId() const;
    void BindFacebook(Object& owner, std::function<void(bool)> callback);
    void BindApple(Object& owner, std::function<void(bool)> callback, std::function<void()> cancelled = {});
    void ReauthFacebookToken(std::function<void(bool)> callback);    // the social network requires a new sign-in
    void LogoutWithFacebook(Object& owner, std::function<void(bool)> callback);
    void LogoutWithApple(Object& owner, std::function<void(bool)> callback);

    // The server refused the token, or the refresh token: the latter means that another device has taken over the account.
    void OnTokenExpire();
    void OnRefreshTokenExpire();

    LoginStatus loginStatus = LoginStatus::LOGOUT;
    std::string token;                 // never logged; empty when there is none

private:
    using CLogin = Tessaly::Network::API::Protocol::CLogin;
    using SLogin = Tessaly::Network::API::Protocol::SLogin;
    using Callback = std::function<void(bool)>;
    enum class Link { Facebook, Apple };

    void Created() override;
    void Step() override;

    void AutoLogin();
    void LoginWithDeviceId(Callback callback);
    void LoginWith(Link link, const UserInfo& user, Callback callback);
    void Relogin();
    void SendLogin(CLogin& request, Callback callback);
    void OnLoginSuccess(const SLogin& reply);
    void OnLoginFailure(ErrorCode code, const std::string& text);
    void UpdateStorageAfterLogin(const SLogin& reply);

    void SignIn(Link link, std::function<void(const UserInfo* user)> done, std::function<void()> cancelled = {});   // null if it failed
    void Bind(Link link, Object& owner, Callback callback, std::function<void()> cancelled = {});
    template <class Reply, class Request>
    void SendBind(const Request& request, Link link, const UserInfo& user, Callback callback);
    template <class Reply>
    void SaveLink(const Reply& reply);
    template <class Request, class Reply, class Bound>
    void SendUnbind(Object& owner, Callback callback, std::function<void()> signOut);

    std::string refreshToken;
    std::unique_ptr<SLogin> loginResult;   // of this run's last login
    Signal<bool> waiting;                  // callbacks that wait for the login under way
    bool loginCalled = false;              // the player wants a session
    float autoLoginTimer = 0;              // seconds without a session
    double nextRenewal = 0;                // real time before which the session is not renewed again
};
