#include "game/net/ProfileSync.h"

#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/Digests.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Utf8.h"
#include "game/core/EventManager.h"
#include "game/core/OwnedBy.h"
#include "game/core/SecretUtils.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/BIManager.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "proto/profile.pb.h"

#include <chrono>

namespace Protocol = Tessaly::Network::API::Protocol;

namespace {

const std::string remoteVersionAckKey = "RemoteStorageVersion", remoteVersionSynKey = "RemoteVersionLocal";   // preferences
const std::string digestsKey = "RemoteStorageDigests";

constexpr float conflictInterval = 1;   // seconds between two attempts to find a window that lets the player choose
constexpr double conflictFresh = 5;     // seconds
constexpr size_t maxBaseSaves = 100;

void Report(CommonGameEventType type, const std::vector<std::string>& texts = {}) {
    BIManager::Instance().SendCommonGameEvent(type, texts);
}

std::string TrueOrFalse(bool value) { return value ? "True" : "False"; }

// The save that the server sent with its refusal; nothing if the request failed for another reason, or if that save is unusable.
template <class Reply>
std::optional<::Profile> ServersSave(ErrorCode code, const Reply* reply) {
    if (code != ErrorCode::ProfileVersionConflictionError || !reply || !reply->has_profile() || reply->profile().json().empty()) return {};
    if (reply->profile().version() > INT64_MAX) return {};   // no real version is that high, and there must be room for higher ones
    return ::Profile{reply->profile().json(), reply->profile().version(), reply->profile().force()};
}

}  // namespace

void ProfileSync::Created() {
    auto number = [](std::string_view text) { return ParseNumber<uint64_t>(text).value_or(0); };
    acknowledged = number(Utils::ReadFromLocal(remoteVersionAckKey));
    sent = number(Utils::ReadFromLocal(remoteVersionSynKey));
    std::string texts = Utils::ReadFromLocal(digestsKey);   // "player digest:version digest:version"
    for (std::string_view each : Split(texts, ' ')) {
        size_t colon = each.find(':');
        if (each.data() == texts.data()) player = number(each);
        else if (!each.empty())
            baseSaves.push_back({std::string(each.substr(0, colon)), colon == each.npos ? 0 : number(each.substr(colon + 1))});
    }

    auto& save = StorageManager::Instance();
    save.Init();
    // What is missing here may still be in the server's save, which this one must not overwrite without asking the player.
    if (!save.IsWhole()) Forget();
    uint64_t newest = std::max(acknowledged, sent);
    for (const BaseSave& each : baseSaves) newest = std::max(newest, each.version);
    if (save.LocalVersion < newest)                            // it has lost its own version, and may hold more than the server does
        save.LocalVersion = save.VersionAtReturn = newest + 1;
    save.SyncForceRemote = save.LocalVersion > acknowledged;   // the last run ended before its upload
}

void ProfileSync::SetVersions(uint64_t ack, uint64_t syn) {
    acknowledged = ack;
    sent = syn;
    Utils::SaveToLocal(remoteVersionAckKey, std::to_string(acknowledged));
    Utils::SaveToLocal(remoteVersionSynKey, std::to_string(sent));
    std::string texts = std::to_string(player);
    for (auto& [digest, version] : baseSaves) texts += fmt::format(" {}:{}", digest, version);
    Utils::SaveToLocal(digestsKey, texts);
}

void ProfileSync::SetBaseVersion(uint64_t version, bool changed) {
    auto& save = StorageManager::Instance();
    SetVersions(version, version);
    save.LocalVersion = std::max(save.LocalVersion, version + changed);   // one ahead if it has changed, so that it is uploaded
    if (changed) save.VersionAtReturn = save.LocalVersion;
}

void ProfileSync::Forget() {
    baseSaves.clear();
    conflict.reset();
    SetVersions(0, 0);
}

void ProfileSync::Step() {
    auto& save = StorageManager::Instance();
    float passed = Clock::Instance().RealDelta();
    remoteTickTime += passed;
    conflictTick += passed;
    if (conflict && !conflictTaken && conflictTick > conflictInterval) RaiseConflict();

    bool due = save.LocalVersion > acknowledged && (remoteTickTime > remoteInterval || save.SyncForceRemote);
    if (due && !syncLock && MayAsk()) Run(UploadProfile());
}

bool ProfileSync::MayAsk() const {
    return !conflict && APIManager::Instance().HasNetwork() && AccountManager::Instance().HasLogin();
}

bool ProfileSync::HasUnsentProgress() const {
    const StorageManager& save = StorageManager::Instance();
    return (save.LastPlayedBeforeReturn ? save.VersionAtReturn : save.LocalVersion) > acknowledged;
}

void ProfileSync::UploadLast() {
    using Real = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds longest(1500);
    auto& save = StorageManager::Instance();
    save.SyncForceRemote = true;
    auto waits = [this, &save, last = save.LocalVersion] { return MayAsk() && acknowledged < last && (syncLock || save.SyncForceRemote); };
    for (auto end = Real::now() + longest; waits() && !Engine::Current().Paused() && Real::now() < end;) Engine::Current().Frame(0);
}

void ProfileSync::GetOrCreateProfile(Object& owner, std::function<void(bool)> callback) {
    callback = OwnedBy(owner, std::move(callback));
    if (!AccountManager::Instance().HasLogin()) return MainLoop::Instance().Post([callback] { callback(false); });
    waiting.Once(std::move(callback)).Forever();

    uint64_t now = CurrentPlayerId();
    if (uint64_t before = std::exchange(player, now); before && before != now)
        Forget();   // what is known of one player's save says nothing about another's
    Fetch();
}

void ProfileSync::Fetch() {
    Protocol::CGetProfile message;
    message.set_old_version(acknowledged);
    Report(CommonGameEventType::ProfileGetStart);
    int number = BeginRequest();
    APIManager::Instance().Send(
        *this, message,
        [this, number](const Protocol::SGetProfile&) {
            if (!EndRequest(number)) return;
            Report(CommonGameEventType::ProfileGetSuccess);
            conflict.reset();
            waiting(true);
            EventManager::Instance().Raise(ProfileFetchedEvent{});
        },
        [this, number](ErrorCode code, const std::string& text, const Protocol::SGetProfile* reply) {
            if (!EndRequest(number)) return;
            Report(CommonGameEventType::ProfileGetFailure, {ToString(code), text});
            if (code == ErrorCode::ProfileNotExistsError) Run(CreateProfile());
            else if (auto save = ServersSave(code, reply)) OnServerProfileConflict(*save);
            else if (conflict) conflictTime = Clock::Instance().RealTime();   // the player chooses by what is known
            else waiting(false);
        });
}

ProfileSync::BaseSave ProfileSync::Remember(std::string_view json, uint64_t version) {
    // Drops one from the middle: of many without a reply, the server may have one of the first, sent as the network failed, or of the last.
    if (baseSaves.size() == maxBaseSaves) baseSaves.erase(baseSaves.begin() + maxBaseSaves / 2);
    baseSaves.push_back({Sha1Of(json), version});
    return baseSaves.back();
}

ProfileSync::BaseSave ProfileSync::AddSave(Protocol::Profile& message) {
    message.set_json(RepairedUtf8(StorageManager::Instance().ToJson()));
    message.set_version(StorageManager::Instance().LocalVersion);
    return Remember(message.json(), message.version());
}

Routine ProfileSync::CreateProfile() {
    Protocol::CCreateProfile message;
    BaseSave save = AddSave(*message.mutable_profile());
    SetVersions(acknowledged, sent);
    Report(CommonGameEventType::ProfileCreateStart);
    int number = BeginRequest();
    co_await Utils::PreferencesStored();   // if the game ended before that, it would not recognise its own save later
    if (number != request) co_return;
    APIManager::Instance().Send(
        *this, message,
        [this, number, save](const Protocol::SCreateProfile&) {
            if (!EndRequest(number)) return;
            Report(CommonGameEventType::ProfileCreateSuccess);
            conflict.reset();
            baseSaves = {save};
            SetVersions(save.version, sent);
            waiting(true);
            EventManager::Instance().Raise(ProfileCreatedEvent{});
        },
        [this, number](ErrorCode code, const std::string& text, const Protocol::SCreateProfile*) {
            if (!EndRequest(number)) return;
            Report(CommonGameEventType::ProfileCreateFailure, {ToString(code), text});
            Log::Warning("The profile was not created: {} {}", ToString(code), text);
            waiting(false);
        });
}

Routine ProfileSync::UploadProfile() {
    auto& storage = StorageManager::Instance();
    storage.SyncForceRemote = false;
    remoteTickTime = 0;

    Protocol::CUpdateProfile message;
    BaseSave save = AddSave(*message.mutable_profile());
    message.set_old_version(acknowledged);
    SetVersions(acknowledged, acknowledged >= sent ? save.version : sent);
    storage.SaveToLocal();

    int number = BeginRequest();
    co_await Utils::PreferencesStored();
    if (number != request) co_return;
    APIManager::Instance().Send(
        *this, message,
        [this, number, save](const Protocol::SUpdateProfile& reply) {
            if (!EndRequest(number)) return;
            // The version came back corrupted, and another device may soon use that number: ask the server for the right one.
            if (reply.profile().version() != save.version) return Fetch();
            baseSaves = {save};
            SetVersions(save.version, sent);
        },
        [this, number](ErrorCode code, const std::string& text, const Protocol::SUpdateProfile* reply) {
            if (!EndRequest(number)) return;
            Log::Info("The save was not uploaded: {} {}", ToString(code), text);
            if (code == ErrorCode::ProfileNotExistsError) Run(CreateProfile());
            else if (auto save = ServersSave(code, reply)) OnServerProfileConflict(*save);
        });
}

void ProfileSync::OnServerProfileConflict(const ::Profile& serverProfile) {
    const StorageManager& save = StorageManager::Instance();
    auto known = std::ranges::find(baseSaves, Sha1Of(serverProfile.Json), &BaseSave::digest);
    bool isOurs = known != baseSaves.end();          // this save goes on from it; perhaps only a reply was lost
    if (!serverProfile.Force && (isOurs || save.IsSameGame(serverProfile.Json))) {
        SetBaseVersion(serverProfile.Version, !isOurs || save.LocalVersion > known->version);
        conflict.reset();
        return waiting(true);
    }
    bool reported = conflict && conflict->Version == serverProfile.Version;   // the player could not choose yet
    conflict = serverProfile;
    conflictTime = Clock::Instance().RealTime();
    if (serverProfile.Force) {
        ResolveProfileConflict(serverProfile, true);
        return;
    }
    Log::Info("profile conflict: remote_version={} remote_version_ack={} remote_version_local={}, local_version={}",
              serverProfile.Version, acknowledged, sent, StorageManager::Instance().LocalVersion);
    if (!reported)
        Report(CommonGameEventType::ProfileConflict,
               {std::to_string(serverProfile.Version), std::to_string(acknowledged), std::to_string(sent),
                std::to_string(StorageManager::Instance().LocalVersion), TrueOrFalse(serverProfile.Force)});
    RaiseConflict();
}

void ProfileSync::RaiseConflict() {
    ProfileConflictEvent event{*conflict};
    conflictTick = 0;
    conflictTaken = true;
    EventManager::Instance().Raise(event);
    conflictTaken = event.Handled;
}

bool ProfileSync::IsConflictFresh() {
    if (!conflict || Clock::Instance().RealTime() - conflictTime < conflictFresh) return true;
    if (!syncLock) Fetch();
    return false;
}

bool ProfileSync::ResolveProfileConflict(const ::Profile& serverProfile, bool useServer) {
    auto& save = StorageManager::Instance();
    if (useServer && !save.Replace(serverProfile.Json, serverProfile.Version)) {
        conflictTaken = false;
        waiting(false);
        return false;
    }
    EndRequest(BeginRequest());        // ignore the reply to any earlier request
    if (useServer) baseSaves.clear();
    Remember(serverProfile.Json, useServer ? serverProfile.Version : 0);
    SetBaseVersion(serverProfile.Version, !useServer);
    if (!useServer) {
        save.SaveToLocal();
        save.SyncForceRemote = true;
    }
    conflict.reset();

    if (useServer) {
        bool clear = CurrentPlayerId() == 0;
        EventManager::Instance().Raise(ProfileReplacedEvent{clear});
        Report(CommonGameEventType::ProfileReplaced, {TrueOrFalse(clear)});
    }
    EventManager::Instance().Raise(ProfileResolvedEvent{useServer});
    Report(CommonGameEventType::ProfileConflictResolved, {TrueOrFalse(useServer)});
    waiting(true);
    return true;
}

int ProfileSync::BeginRequest() {
    syncLock = true;
    return ++request;
}

bool ProfileSync::EndRequest(int number) {
    if (number != request) return false;
    syncLock = false;
    return true;
}
