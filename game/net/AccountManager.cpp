/*
 * Keeps the player's session: it restores stored tokens at the start, obtains new ones from the
 * server and copies what a login tells about the player into the save. Login requests of all kinds
 * end in SendLogin, which collects the callers in `waiting`; OnLoginSuccess or OnLoginFailure then
 * answers them. `loginStatus` steers the rest: Step renews a session in TOKEN_EXPIRED and, once
 * Login has been called, retries from LOGOUT. Linking an account first gets credentials through
 * SignIn, then sends them with SendBind, or with a login if there is no session. Saves are
 * compared with the server's after a login and after a link, so callers hear the result only after
 * that.
 */
#include "game/net/AccountManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/Digests.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Preferences.h"
#include "engine/data/Utf8.h"
#include "engine/net/Http.h"
#include "game/core/ConfigurationController.h"
#include "game/core/EventManager.h"
#include "game/core/OwnedBy.h"
#include "game/core/SecretUtils.h"
#include "game/core/SystemInformation.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/net/AppleLoginManager.h"
#include "game/net/BIManager.h"
#include "game/net/ChangeableConfig.h"
#include "game/net/FacebookManager.h"
#include "game/net/PlayerPropertiesManager.h"
#include "game/net/ProfileSync.h"
#include "game/net/SDKEvents.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "platform/SocialAccess.h"
#include "proto/account.pb.h"

using namespace Tessaly::Network::API::Protocol;

namespace {

const std::string tokenKey = "token", refreshTokenKey = "refreshToken", tokenExpireKey = "tokenExpire";   // preferences
const std::string reauthKey = "FBAccessTokenReauth";   // 1: the social network requires a new sign-in first; nothing sets this

// Counts only frames spent in LOGOUT after Login has been called. It spaces the silent attempts of
// AutoLogin, while `renewalInterval` spaces the renewals that Step starts from TOKEN_EXPIRED.
constexpr float AUTO_LOGIN_INTERVAL = 30;
constexpr float renewalInterval = 30;      // seconds; a pause, in case the server refuses even fresh tokens

// Until when the stored token is valid. Without a stored time it is tried anyway; an unreadable time counts as expired.
uint64_t ReadTokenExpire() {
    if (!Preferences::Instance().Has(tokenExpireKey)) return UINT64_MAX;
    // An unreadable text becomes 0. No current time lies below that, so Created passes over the
    // token and turns to the refresh token.
    return ParseNumber<uint64_t>(Utils::ReadFromLocal(tokenExpireKey)).value_or(0);
}

// Whether a request can carry this text as its token. The disk may have damaged it, or a server may have sent nonsense.
bool IsToken(std::string_view text) {
    // The repaired copy equals the text only if there was nothing to repair, which is how broken
    // UTF-8 is found. The length test stands before it, so the copy is made for at most 4096
    // bytes.
    return !text.empty() && text.size() <= 4096 && FitsHeader(text) && RepairedUtf8(std::string(text)) == text;
}

// The empty string means "no token" to the code below: Created, AutoLogin and OnTokenExpire choose
// their way by empty(). So a damaged token leads to the same path as a missing one.
std::string TokenOrNone(const std::string& text) { return IsToken(text) ? text : ""; }

// Goes through the main loop even though the result is known, so that a caller is not called back
// from inside its own call to Login or Bind. Requests likewise answer in a later frame.
void Answer(std::function<void(bool)> callback, bool success) {
    MainLoop::Instance().Post([callback = std::move(callback), success] { callback(success); });
}

}  // namespace

AccountManager::AccountManager() = default;
AccountManager::~AccountManager() = default;

// Decides without the network how the run begins. If there is neither a usable token nor a refresh
// token, `loginStatus` keeps its initial value.
void AccountManager::Created() {
    token = TokenOrNone(Utils::ReadFromLocal(tokenKey));
    refreshToken = TokenOrNone(Utils::ReadFromLocal(refreshTokenKey));
    // A save without its player's id would soon conflict with its own copy on the server: so the session is renewed to learn the id.
    bool known = CurrentPlayerId() != 0;
    // The comparison is strict: with a stored expiry of 5000 the token is accepted at 4999, but no
    // longer at 5000. TOKEN_EXPIRED is not a failure; Step answers it with a Relogin.
    if (!token.empty() && known && DeviceHelper::CurrentTimeMillis() < ReadTokenExpire()) loginStatus = LoginStatus::LOGIN;
    else if (!refreshToken.empty()) loginStatus = LoginStatus::TOKEN_EXPIRED;

    // A save from another device may know less about the player than the last login did, so that is filled in again. If this run had no
    // login and the save does not know its player, a new one is needed.
    Keep(EventManager::Instance().Listen<ProfileReplacedEvent>([this](const ProfileReplacedEvent&) {
        // Without a session there is nothing to restore here, since the next successful login
        // writes its data into the save anyway.
        if (!HasLogin()) return;
        // `loginResult` comes from a login in this run. A session restored from the preferences
        // has none, so there the save itself must name the player.
        if (loginResult) UpdateStorageAfterLogin(*loginResult);
        else if (CurrentPlayerId() == 0) loginStatus = refreshToken.empty() ? LoginStatus::LOGOUT : LoginStatus::TOKEN_EXPIRED;
    }));
    // The player may have used another device since that session was opened.
    if (HasLogin()) ProfileSync::Instance().GetOrCreateProfile(*this, [](bool) {});
}

// Looks each frame for a session that needs renewal or a lost one that needs a new login. LOGIN
// and LOGIN_LOCKING pass through without effect.
void AccountManager::Step() {
    auto& clock = Clock::Instance();
    // Relogin changes the status to LOGIN_LOCKING, so the test below returns and the same frame
    // cannot start a second login.
    if (loginStatus == LoginStatus::TOKEN_EXPIRED && clock.RealTime() >= nextRenewal) Relogin();

    if (loginStatus != LoginStatus::LOGOUT || !loginCalled) return;
    autoLoginTimer += clock.RealDelta();
    // The timer is not reset while the network is missing. It stays above the interval, and the
    // attempt follows in the first frame that has a network again.
    if (autoLoginTimer <= AUTO_LOGIN_INTERVAL || !APIManager::Instance().HasNetwork()) return;
    autoLoginTimer = 0;
    AutoLogin();
}

// Only in ways that ask nothing of the player, who may be in the middle of a level.
void AccountManager::AutoLogin() {
    // OnLoginFailure keeps the refresh token, so this is also how a failed renewal is repeated. It
    // comes first because it needs no sign-in with a linked account.
    if (!refreshToken.empty()) return Relogin();
    if (!HasBindFacebook() && !HasBindApple()) return LoginWithDeviceId({});
    // A game linked with Apple alone stops here and waits for Login. Facebook is used only while
    // its token is active, when no sign-in window is expected.
    if (!HasBindFacebook() || !SocialAccess::Instance().TokenActive()) return;
    SignIn(Link::Facebook, [this](const UserInfo* user) {
        // Another login may have succeeded while the sign-in was running, so the status is tested
        // again.
        if (user && !HasLogin()) LoginWith(Link::Facebook, *user, {});
    });
}

// ---- Logging in

void AccountManager::Login(Object& owner, Callback callback) {
    // Set before the outcome is known: even if this login fails, Step may now retry.
    loginCalled = true;
    // Only the answer is tied to `owner`. The request itself is sent for this manager, so a login
    // goes on when the window that asked for it has closed.
    callback = OwnedBy(owner, std::move(callback));
    // A session alone does not suffice for the answer `true`: a required sign-in comes first, then
    // an open conflict between the saves.
    if (HasLogin()) {
        if (Preferences::Instance().GetInt(reauthKey) == 1) return ReauthFacebookToken(std::move(callback));
        if (ProfileSync::Instance().InConflict()) return ProfileSync::Instance().GetOrCreateProfile(*this, std::move(callback));
        return Answer(std::move(callback), true);
    }
    // This caller gets the outcome of the login that is already under way; `waiting` is emptied by
    // success and failure alike.
    if (loginStatus == LoginStatus::LOGIN_LOCKING) return waiting.Once(std::move(callback)).Forever();
    if (!HasBindFacebook() && !HasBindApple()) return LoginWithDeviceId(std::move(callback));

    // If both accounts are linked, Facebook decides.
    Link link = HasBindFacebook() ? Link::Facebook : Link::Apple;
    SignIn(link, [this, link, callback](const UserInfo* user) {
        // A failed sign-in answers this caller alone. No request was sent, so `loginStatus` and
        // `waiting` stay untouched.
        if (user) LoginWith(link, *user, callback);
        else callback(false);
    });
}

void AccountManager::LoginWithDeviceId(Callback callback) {
    CLogin request;
    // Covers the same device id that SendLogin puts into `device_id`; the two must keep coming
    // from the same source.
    request.set_checksum(Sha1Of(DeviceHelper::GetDeviceId() + ConfigurationController::Instance().APIServerSecret()));
    request.set_old_device_id(DeviceHelper::GetInstallationId());
    SendLogin(request, std::move(callback));
}

// Expects the credentials of `link` to be filled: SignIn checks them for its callers, and
// ReauthFacebookToken checks the token itself.
void AccountManager::LoginWith(Link link, const UserInfo& user, Callback callback) {
    CLogin request;
    if (link == Link::Facebook) request.set_facebook_token(user.userToken);
    if (link == Link::Apple) request.set_apple_identity_token(user.appleIdentityToken);
    if (link == Link::Apple) request.set_apple_authorization_code(user.appleAuthorizationCode);
    SendLogin(request, std::move(callback));
}

// Unlike Login it leaves `loginCalled` alone, so it does not by itself allow the retries in Step.
void AccountManager::LoginWithEmailAndPassword(Object& owner, const std::string& email, const std::string& password, Callback callback) {
    CLogin request;
    request.set_email(email);
    request.set_password(password);
    SendLogin(request, OwnedBy(owner, std::move(callback)));
}

// The pause runs from the sending, whatever the outcome: after a renewal at 100, Step starts the
// next one at 130 at the earliest. There is no callback, but callers who join in the meantime are
// answered through `waiting`.
void AccountManager::Relogin() {
    nextRenewal = Clock::Instance().RealTime() + renewalInterval;
    CLogin request;
    request.set_refresh_token(refreshToken);
    SendLogin(request, {});
}

void AccountManager::SendLogin(CLogin& request, Callback callback) {
    // Stored before the test below, so that a caller whose own request is dropped still hears the
    // outcome of the running login. Relogin and AutoLogin may pass an empty callback, which must
    // not get into the list.
    if (callback) waiting.Once(std::move(callback)).Forever();
    if (std::exchange(loginStatus, LoginStatus::LOGIN_LOCKING) == LoginStatus::LOGIN_LOCKING) return;   // one at a time
    auto& common = StorageManager::Instance().GetStorage<StorageCommon>();
    request.set_device_id(DeviceHelper::GetDeviceId());
    request.set_platform(static_cast<Platform>(DeviceHelper::GetPlatform()));
    request.set_adjust_id(common.AdjustId);
    request.set_invite_code(common.InviteCode);
    request.set_idfa(common.Idfa);
    request.set_idfv(common.Idfv);
    request.set_gps_adid(common.Gaid);
    request.set_firebase_instance_id(common.FirebaseInstanceId);
    request.set_group_id(ChangeableConfig::Instance().GetGroups());

    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::LoginStart);
    // Sent with this manager as owner because one of the handlers has to end LOGIN_LOCKING. With a
    // window as owner, both could be dropped, and later logins would go on waiting.
    APIManager::Instance().Send(
        *this, request,
        [this](const SLogin& reply) {
            // Player id 0 stands for "unknown" in this code, so such a reply counts as a failure.
            // An unusable refresh token does not: OnLoginSuccess then stores none, and the session
            // lasts as long as its token.
            if (reply.player_id() && IsToken(reply.token())) OnLoginSuccess(reply);
            else OnLoginFailure(ErrorCode::UnknownError, "the reply has no player or no usable token");
        },
        [this](ErrorCode code, const std::string& text, const SLogin*) { OnLoginFailure(code, text); });
}

void AccountManager::OnLoginSuccess(const SLogin& reply) {
    token = reply.token();
    refreshToken = TokenOrNone(reply.refresh_token());
    uint64_t now = DeviceHelper::CurrentTimeMillis();
    // The reply gives a duration, the preferences keep a point in time. With now = 1000, a
    // duration of 500 gives 1500; one of UINT64_MAX - 1000 or more gives UINT64_MAX. A plain sum
    // could wrap round to a small number, and the fresh token would look expired at the next
    // start.
    uint64_t expire = reply.expire() < UINT64_MAX - now ? now + reply.expire() : UINT64_MAX;
    Utils::SaveToLocal(tokenKey, token);
    Utils::SaveToLocal(refreshTokenKey, refreshToken);
    Utils::SaveToLocal(tokenExpireKey, std::to_string(expire));
    // Set before the events below are raised, so that their listeners already find the new
    // session.
    loginStatus = LoginStatus::LOGIN;
    loginResult = std::make_unique<SLogin>(reply);
    // Must be read before UpdateStorageAfterLogin puts the new id into the save; afterwards a
    // change of player could no longer be noticed.
    uint64_t before = CurrentPlayerId();
    UpdateStorageAfterLogin(reply);
    StorageManager::Instance().SaveToLocal();
    // Written at once: the old tokens are no longer valid, and the session must not be stored without its player's id.
    Preferences::Instance().Flush();
    ChangeableConfig::Instance().SetGroupId(reply.group_id());

    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::LoginSuccess);
    EventManager::Instance().Raise(LoginEvent{});
    // A first login is no change of player: from 0 to 7 nothing is raised, nor from 7 to 7, but
    // from 7 to 8 it is.
    if (before && before != CurrentPlayerId()) EventManager::Instance().Raise(PlayerChangedEvent{});
    APIManager::Instance().HeartBeat();
    APIManager::Instance().CloseWebsocket();   // it was opened with the old token
    // Callers receive the result of the comparison of saves, so a successful login can still
    // answer `false`. The list is taken out of `waiting` now; whoever joins a later login is not
    // answered by this one.
    ProfileSync::Instance().GetOrCreateProfile(*this, [callbacks = std::exchange(waiting, {})](bool inStep) mutable { callbacks(inStep); });
}

// Leaves the tokens alone, since the failure may be no more than a lost connection; AutoLogin can
// use the refresh token again.
void AccountManager::OnLoginFailure(ErrorCode code, const std::string& text) {
    loginStatus = LoginStatus::LOGOUT;
    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::LoginFailure, {ToString(code), text});
    Log::Info("login failed errno = {} errmsg = {}", ToString(code), text);
    // The list is emptied and the status already reset before the callbacks run. One that starts a
    // new login thus gets into a fresh list, and its request is not taken for a second one.
    std::exchange(waiting, {})(false);
}

// What the server knows about the player becomes part of the save.
void AccountManager::UpdateStorageAfterLogin(const SLogin& reply) {
    auto& common = StorageManager::Instance().GetStorage<StorageCommon>();
    // Has to come before the fills below, which keep what is there: the old player's country would
    // otherwise stay. A save with player id 0 keeps its data and is taken over by the player who
    // logs in. `Adid` is not reset, as it comes from the device and not from the reply.
    if (common.PlayerId != 0u && common.PlayerId != reply.player_id()) {   // the data below belonged to another player
        common.InstalledAt = 0;
        common.FacebookId = common.FacebookName = common.FacebookEmail = common.AppleAccountId = "";
        common.Country = common.Region = common.TimeZone = "";
        ChangeableConfig::Instance().ForgetPlayer();
        PlayerPropertiesManager::Instance().ForgetPlayer();
    }
    common.PlayerId = reply.player_id();
    // The first login of a player sets this, and later ones leave it. The reset above makes a new
    // player's first login count again.
    if (common.InstalledAt == 0u) common.InstalledAt = reply.timestamp();

    // An empty field in the reply means no news and does not erase anything. Removing a link is
    // left to SaveLink, which assigns directly.
    auto replace = [](auto& kept, const std::string& value) {
        if (!value.empty()) kept = value;
    };
    // The save's own value wins: with "DE" kept and "FR" in the reply, `fill` leaves "DE" where
    // `replace` would write "FR".
    auto fill = [&](auto& kept, const std::string& value) {
        if (kept->empty()) replace(kept, value);
    };
    replace(common.FacebookId, reply.facebook_id());
    replace(common.FacebookName, reply.facebook_name());
    replace(common.FacebookEmail, reply.facebook_email());
    fill(common.AppleAccountId, reply.apple_account_id());
    fill(common.Adid, SystemInformation::Instance().ADID);
    fill(common.Country, reply.region().country_code());
    fill(common.Region, reply.region().region_code());
    fill(common.TimeZone, reply.region().time_zone());
}

// ---- Linked accounts

bool AccountManager::HasBindFacebook() const { return !GetFacebookId().empty(); }

// Follows what AppleLoginManager offers, not `AppleAccountId` in the save. Where the platform has
// no Apple sign-in the result is false, and Login turns to Facebook or the device id.
bool AccountManager::HasBindApple() const {
    return AppleLoginManager::Instance().IsCurrentPlatformSupported() && !AppleLoginManager::Instance().CanShowAppleLogin();
}

bool AccountManager::HasBindEmail() const { return !StorageManager::Instance().GetStorage<StorageCommon>().Email->empty(); }

std::string AccountManager::GetFacebookId() const { return StorageManager::Instance().GetStorage<StorageCommon>().FacebookId; }

// Calls `done` with the user, or with null on failure. The pointer is good only during that call,
// so whoever needs the user later must copy it. A cancelled sign-in counts as a failure if no
// `cancelled` was given.
void AccountManager::SignIn(Link link, std::function<void(const UserInfo*)> done, std::function<void()> cancelled) {
    auto answer = [link, done = std::move(done), cancelled = std::move(cancelled)](const std::optional<UserInfo>& user, const SDKError& error) {
        if (error.err == kErrorUserCanceled && cancelled) return cancelled();
        bool complete = user && error.err == kErrorSuccess;
        // A reported success is not enough, because the server needs the credentials: the token
        // for Facebook, both the identity token and the authorization code for Apple.
        if (complete && link == Link::Facebook) complete = !user->userToken.empty();
        if (complete && link == Link::Apple) complete = !user->appleIdentityToken.empty() && !user->appleAuthorizationCode.empty();
        if (!complete) Log::Info("sign-in failed: {} {}", error.err, error.errmsg);
        done(complete ? &*user : nullptr);
    };
    if (link == Link::Facebook) FacebookManager::Instance().Login(answer);
    else AppleLoginManager::Instance().Login(answer);
}

void AccountManager::ReauthFacebookToken(Callback callback) {
    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::ReauthFacebookAccessTokenPop);
    EventManager::Instance().Raise(ReauthFacebookAccessTokenPopEvent{});
    FacebookManager::Instance().ReauthFacebookToken([this, callback](const std::optional<UserInfo>& user, const SDKError&) {
        bool success = user && !user->userToken.empty();
        BIManager::Instance().SendCommonGameEvent(success ? CommonGameEventType::ReauthFacebookAccessTokenSuccess
                                                          : CommonGameEventType::ReauthFacebookAccessTokenFailure);
        if (!success) {
            EventManager::Instance().Raise(ReauthFacebookAccessTokenFailureEvent{});
            return callback(false);
        }
        EventManager::Instance().Raise(ReauthFacebookAccessTokenSuccessEvent{});
        // Reset only after a success, so a failed sign-in is demanded again at the next Login.
        Preferences::Instance().SetInt(reauthKey, 0);
        // The session still counts as logged in here. SendLogin turns away only a login during
        // LOGIN_LOCKING, so this one passes and gives the server the new token.
        LoginWith(Link::Facebook, *user, callback);
    });
}

void AccountManager::BindFacebook(Object& owner, Callback callback) { Bind(Link::Facebook, owner, std::move(callback)); }

void AccountManager::BindApple(Object& owner, Callback callback, std::function<void()> cancelled) {
    Bind(Link::Apple, owner, std::move(callback), std::move(cancelled));
}

void AccountManager::Bind(Link link, Object& owner, Callback callback, std::function<void()> cancelled) {
    callback = OwnedBy(owner, std::move(callback));
    // An empty function has to stay empty, because SignIn tests it to choose between `cancelled`
    // and `done(nullptr)`.
    if (cancelled) cancelled = OwnedBy(owner, std::move(cancelled));
    if (link == Link::Facebook ? HasBindFacebook() : HasBindApple()) return Answer(std::move(callback), true);

    SignIn(link, [this, link, callback](const UserInfo* user) {
        if (!user) return callback(false);
        // Copies the user, since this may run long after SignIn's pointer has gone. HasLogin is
        // asked when it runs, not when it is made: if the awaited login failed, the credentials
        // are used for a login instead.
        auto bind = [this, link, callback, user = *user] {
            if (!HasLogin()) return LoginWith(link, user, callback);   // this links the account, too
            if (link == Link::Apple) {
                CBindApple request;
                request.set_apple_identity_token(user.appleIdentityToken);
                request.set_apple_authorization_code(user.appleAuthorizationCode);
                SendBind<SBindApple>(request, link, user, callback);
            } else {
                CBindFacebook request;
                request.set_facebook_token(user.userToken);
                SendBind<SBindFacebook>(request, link, user, callback);
            }
        };
        // A login under way comes first: it decides which player this is.
        if (loginStatus == LoginStatus::LOGIN_LOCKING) waiting.Once([bind](bool) { bind(); }).Forever();
        else bind();
    }, std::move(cancelled));
}

// Sends the credentials for the current player and records the link on success. If the account is
// already bound elsewhere, the device changes over to that account's player by logging in with the
// same credentials.
template <class Reply, class Request>
void AccountManager::SendBind(const Request& request, Link link, const UserInfo& user, Callback callback) {
    APIManager::Instance().Send(
        *this, request,
        [this, callback](const Reply& reply) {
            // The first call also updates `loginResult`, from which the save is filled in again if
            // a ProfileReplacedEvent arrives during the comparison.
            SaveLink(reply);
            ProfileSync::Instance().GetOrCreateProfile(*this, [this, reply, callback](bool) {
                SaveLink(reply);   // again: the server's save, which may have replaced this one, is older
                callback(true);    // the account is linked, though the saves may not be in step yet
            });
        },
        [this, link, user, callback](ErrorCode code, const std::string& text, const Reply*) {
            if (code == ErrorCode::FacebookAlreadyBindedError || code == ErrorCode::AppleIdAlreadyBindedError) {
                // Without this, a failed login would leave the old tokens in the preferences, and
                // the next start would restore the session just given up.
                Clear();   // the account belongs to another game of the player's, which goes on here
                return LoginWith(link, user, callback);
            }
            Log::Info("the account was not linked: {} {}", ToString(code), text);
            callback(false);
        });
}

// An empty reply removes the link. `loginResult` must change too, since it is copied into the save again later.
template <class Reply>
void AccountManager::SaveLink(const Reply& reply) {
    auto& common = StorageManager::Instance().GetStorage<StorageCommon>();
    // Takes the writes when the session was restored from the preferences and there is no
    // `loginResult`; the code below then needs no test for null.
    SLogin none;
    SLogin& login = loginResult ? *loginResult : none;
    // Must be decided at compile time: each reply type has only the fields of its own account, so
    // the other branch would not compile for it.
    if constexpr (std::is_same_v<Reply, SBindApple>) {
        common.AppleAccountId = reply.apple_account_id();
        login.set_apple_account_id(reply.apple_account_id());
    } else {
        common.FacebookId = reply.facebook_id();
        common.FacebookName = reply.facebook_name();
        common.FacebookEmail = reply.facebook_email();
        login.set_facebook_id(reply.facebook_id());
        login.set_facebook_name(reply.facebook_name());
        login.set_facebook_email(reply.facebook_email());
    }
}

// The link is kept by the server, so it only ends if the server agrees. Signing out on this device is secondary.
template <class Request, class Reply, class Bound>
void AccountManager::SendUnbind(Object& owner, Callback callback, std::function<void()> signOut) {
    Request request;
    request.set_device_id(DeviceHelper::GetDeviceId());
    callback = OwnedBy(owner, std::move(callback));
    // If the request fails, nothing on this device changes: the save keeps the link and the SDK
    // stays signed in. Only this manager's end could drop the handlers, so a closed window does
    // not leave a removed link in the save.
    APIManager::Instance().Send(
        *this, request,
        [this, callback, signOut = std::move(signOut)](const Reply&) {
            SaveLink(Bound());
            signOut();
            callback(true);
        },
        [callback](ErrorCode, const std::string&, const Reply*) { callback(false); });
}

void AccountManager::LogoutWithFacebook(Object& owner, Callback callback) {
    SendUnbind<CUnbindFacebook, SUnbindFacebook, SBindFacebook>(owner, std::move(callback), [] { FacebookManager::Instance().LogOut({}); });
}

void AccountManager::LogoutWithApple(Object& owner, Callback callback) {
    if (!AppleLoginManager::Instance().IsCurrentPlatformSupported()) return Answer(OwnedBy(owner, std::move(callback)), false);
    SendUnbind<CUnbindApple, SUnbindApple, SBindApple>(owner, std::move(callback), [] { AppleLoginManager::Instance().LogOut({}); });
}

// ---- The end of a session

void AccountManager::Clear() {
    // `loginCalled` stays as it is, so Step may go on to log in again. `loginResult` stays too,
    // but the listener in Created asks for a session before using it.
    token.clear();
    refreshToken.clear();
    loginStatus = LoginStatus::LOGOUT;
    for (auto& key : {tokenKey, refreshTokenKey, tokenExpireKey}) Preferences::Instance().Delete(key);
}

// Gives up the token but keeps the refresh token, so that Step can renew the session without the
// player.
void AccountManager::OnTokenExpire() {
    token.clear();
    Preferences::Instance().Delete(tokenKey);
    Preferences::Instance().Delete(tokenExpireKey);
    // Only an existing session changes its status. A login under way keeps LOGIN_LOCKING;
    // otherwise Step could send a second one beside it.
    if (HasLogin()) loginStatus = refreshToken.empty() ? LoginStatus::LOGOUT : LoginStatus::TOKEN_EXPIRED;
}

// Ends the session for good: with `loginCalled` reset, Step stays idle in LOGOUT until Login is
// called again. The event comes last, so its listeners find the tokens already gone.
void AccountManager::OnRefreshTokenExpire() {
    Clear();
    loginCalled = false;   // otherwise the two devices would log each other out for ever
    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::AccountLoginOtherDevice);
    EventManager::Instance().Raise(AccountLoginOtherDeviceEvent{});
}
