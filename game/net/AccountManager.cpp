#include "game/net/AccountManager.h"

#include "engine/core/Clock.h"
#include "engine/data/Digests.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Preferences.h"
#include "engine/net/Http.h"
#include "game/core/ConfigurationController.h"
#include "game/core/DebugUtil.h"
#include "game/core/DeviceHelper.h"
#include "game/core/EventManager.h"
#include "game/core/OwnedBy.h"
#include "game/core/SDKEvents.h"
#include "game/core/SecretUtils.h"
#include "game/core/SystemInfomation.h"
#include "game/core/TextUtils.h"
#include "game/core/VelkarNativeBridge.h"
#include "game/net/APIManager.h"
#include "game/save/ProfileSync.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/services/BIManager.h"
#include "game/services/ChangeableConfig.h"
#include "proto/account.pb.h"

using Tessaly::Network::API::Protocol::Platform;

namespace {

const std::string tokenKey = "token", refreshTokenKey = "refreshToken", tokenExpireKey = "tokenExpire";   // preferences

constexpr float AUTO_LOGIN_INTERVAL = 30;
constexpr float renewalInterval = 30;      // a server that refuses even fresh tokens is not asked without a pause

// Until when the kept token is good. Without a time it is tried; a time that cannot be read has passed.
uint64_t ReadTokenExpire() {
    if (!Preferences::Instance().Has(tokenExpireKey)) return UINT64_MAX;
    return ParseNumber<uint64_t>(Utils::ReadFromLocal(tokenExpireKey)).value_or(0);
}

}  // namespace

AccountManager::AccountManager() = default;
AccountManager::~AccountManager() = default;

void AccountManager::Created() {
    token = Utils::ReadFromLocal(tokenKey);
    refreshToken = Utils::ReadFromLocal(refreshTokenKey);
    // A save that does not know its player would soon be in conflict with itself: then the server is asked who it is.
    bool known = StorageManager::Instance().GetStorage<StorageCommon>().PlayerId != 0u;
    if (!token.empty() && known && DeviceHelper::CurrentTimeMillis() < ReadTokenExpire()) loginStatus = LoginStatus::LOGIN;
    else if (!refreshToken.empty()) loginStatus = LoginStatus::TOKEN_EXPIRED;

    // A save that another device sent may be older than what the server has told about the player.
    Keep(EventManager::Instance().Listen<ProfileReplacedEvent>([this](const ProfileReplacedEvent&) {
        if (HasLogin() && loginResult) UpdateStorageAfterLogin(*loginResult);
    }));
}

void AccountManager::Step() {
    auto& clock = Clock::Instance();
    if (loginStatus == LoginStatus::TOKEN_EXPIRED && clock.RealTime() >= nextRenewal) Relogin();

    if (loginStatus != LoginStatus::LOGOUT || !loginCalled) return;
    autoLoginTimer += clock.RealDelta();
    if (autoLoginTimer <= AUTO_LOGIN_INTERVAL || !APIManager::Instance().HasNetwork()) return;
    autoLoginTimer = 0;
    AutoLogin();
}

// Only what needs nothing of the player, who is in the middle of a level perhaps.
void AccountManager::AutoLogin() {
    auto& common = StorageManager::Instance().GetStorage<StorageCommon>();
    bool linked = !common.FacebookId->empty() || !common.AppleAccountId->empty();
    if (!refreshToken.empty()) Relogin();
    else if (!linked) LoginWithDeviceId();
}

// ---- Logging in

void AccountManager::Login(Object& owner, std::function<void(bool)> callback) {
    loginCalled = true;
    callback = OwnedBy(owner, std::move(callback));
    if (HasLogin()) return MainLoop::Instance().Post([callback = std::move(callback)] { callback(true); });
    waiting.Once(std::move(callback)).Forever();
    if (loginStatus != LoginStatus::LOGIN_LOCKING) LoginWithDeviceId();
}

void AccountManager::LoginWithDeviceId() {
    CLogin request;
    request.set_checksum(Sha1Of(DeviceHelper::GetDeviceId() + ConfigurationController::Instance().APIServerSecret()));
    request.set_old_device_id(VelkarNativeBridge::getDeivceId());
    SendLogin(request);
}

void AccountManager::Relogin() {
    nextRenewal = Clock::Instance().RealTime() + renewalInterval;
    CLogin request;
    request.set_refresh_token(refreshToken);
    SendLogin(request);
}

void AccountManager::SendLogin(CLogin& request) {
    loginStatus = LoginStatus::LOGIN_LOCKING;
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
    APIManager::Instance().Send(
        *this, request,
        [this](const SLogin& reply) {
            if (reply.player_id() && !reply.token().empty() && FitsHeader(reply.token())) OnLoginSuccess(reply);
            else OnLoginFailure(ErrorCode::UnknownError, "a login without a player or a usable token");
        },
        [this](ErrorCode code, const std::string& text, const SLogin*) { OnLoginFailure(code, text); });
}

void AccountManager::OnLoginSuccess(const SLogin& reply) {
    token = reply.token();
    refreshToken = reply.refresh_token();
    uint64_t now = DeviceHelper::CurrentTimeMillis();
    uint64_t expire = reply.expire() < UINT64_MAX - now ? now + reply.expire() : UINT64_MAX;
    Utils::SaveToLocal(tokenKey, token);
    Utils::SaveToLocal(refreshTokenKey, refreshToken);
    Utils::SaveToLocal(tokenExpireKey, std::to_string(expire));
    loginStatus = LoginStatus::LOGIN;
    loginResult = std::make_unique<SLogin>(reply);
    UpdateStorageAfterLogin(reply);
    StorageManager::Instance().SaveToLocal();
    // The old tokens are worth nothing now, whenever the program ends; and no session is kept without its player.
    Preferences::Instance().Flush();
    ChangeableConfig::Instance().SetGroupId(reply.group_id());

    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::LoginSuccess);
    EventManager::Instance().Raise(LoginEvent{});
    APIManager::Instance().HeartBeat();
    APIManager::Instance().CloseWebsocket();   // it was opened with the old token
    ProfileSync::Instance().GetOrCreateProfile(*this, [told = std::exchange(waiting, {})](bool inStep) mutable { told(inStep); });
}

void AccountManager::OnLoginFailure(ErrorCode code, const std::string& text) {
    loginStatus = LoginStatus::LOGOUT;
    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::LoginFailure, {ToString(code), text});
    Log::Info("login failed errno = {} errmsg = {}", ToString(code), text);
    std::exchange(waiting, {})(false);
}

// What the server knows about the player becomes part of the save.
void AccountManager::UpdateStorageAfterLogin(const SLogin& reply) {
    auto& common = StorageManager::Instance().GetStorage<StorageCommon>();
    if (common.PlayerId != 0u && common.PlayerId != reply.player_id()) {   // what follows was another player's
        common.InstalledAt = 0;
        common.FacebookId = common.FacebookName = common.FacebookEmail = common.AppleAccountId = "";
        common.Country = common.Region = common.TimeZone = "";
        ChangeableConfig::Instance().ForgetPlayer();
    }
    common.PlayerId = reply.player_id();
    if (common.InstalledAt == 0u) common.InstalledAt = reply.timestamp();

    auto replace = [](auto& kept, const std::string& value) {
        if (!value.empty()) kept = value;
    };
    auto fill = [&](auto& kept, const std::string& value) {
        if (kept->empty()) replace(kept, value);
    };
    replace(common.FacebookId, reply.facebook_id());
    replace(common.FacebookName, reply.facebook_name());
    replace(common.FacebookEmail, reply.facebook_email());
    fill(common.AppleAccountId, reply.apple_account_id());
    fill(common.Adid, SystemInfomation::Instance().ADID);
    fill(common.Country, reply.region().country_code());
    fill(common.Region, reply.region().region_code());
    fill(common.TimeZone, reply.region().time_zone());
}

// ---- Its end

void AccountManager::Clear() {
    token.clear();
    refreshToken.clear();
    loginStatus = LoginStatus::LOGOUT;
    for (auto& key : {tokenKey, refreshTokenKey, tokenExpireKey}) Preferences::Instance().Delete(key);
}

void AccountManager::OnTokenExpire() {
    token.clear();
    Preferences::Instance().Delete(tokenKey);
    Preferences::Instance().Delete(tokenExpireKey);
    if (HasLogin()) loginStatus = refreshToken.empty() ? LoginStatus::LOGOUT : LoginStatus::TOKEN_EXPIRED;
}

void AccountManager::OnRefreshTokenExpire() {
    Clear();
    loginCalled = false;   // or the two devices would throw each other out for ever
    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::AccountLoginOtherDevice);
    EventManager::Instance().Raise(AccountLoginOtherDeviceEvent{});
}
