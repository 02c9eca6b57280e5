#include "game/save/ProfileSync.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/Digests.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Utf8.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventManager.h"
#include "game/core/SDKEvents.h"
#include "game/core/SecretUtils.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/services/BIManager.h"
#include "proto/profile.pb.h"

#include <sstream>

namespace Protocol = Tessaly::Network::API::Protocol;

namespace {

const std::string remoteVersionAckKey = "RemoteStorageVersion", remoteVersionSynKey = "RemoteVersionLocal";   // preferences
const std::string oursKey = "RemoteStorageDigests";

constexpr float conflictInterval = 1;   // between two tries to find somebody who lets the player choose
constexpr size_t mostOurs = 16;

void Tell(CommonGameEventType type, const std::vector<std::string>& texts = {}) { BIManager::Instance().SendCommonGameEvent(type, texts); }

std::string Text(bool value) { return value ? "True" : "False"; }

// The save for a message. One broken character, of a name that was cut for instance, and no server could read all of it.
std::string SaveText() {
    constexpr char32_t broken = 0xFFFD;
    std::string text = StorageManager::Instance().ToJson(), mended;
    size_t kept = 0;
    for (size_t at = 0; at < text.size();) {
        size_t start = at;
        if (NextCharacter(text, at) != broken) continue;
        mended.append(text, kept, start - kept);
        AppendCharacter(mended, broken);
        kept = at;
    }
    return kept == 0 ? text : mended.append(text, kept);
}

// The save that the server sent with its refusal. Without one, this is a failure like any other.
template <class Reply>
std::optional<Profile> ServersSave(ErrorCode code, const Reply* reply) {
    if (code != ErrorCode::ProfileVersionConflictionError || !reply || !reply->has_profile() || reply->profile().json().empty()) return {};
    return Profile{reply->profile().json(), reply->profile().version(), reply->profile().force()};
}

}  // namespace

void ProfileSync::Created() {
    auto number = [](const std::string& text) { return std::strtoull(text.c_str(), nullptr, 10); };
    acknowledged = number(Utils::ReadFromLocal(remoteVersionAckKey));
    sent = number(Utils::ReadFromLocal(remoteVersionSynKey));
    std::istringstream texts(Utils::ReadFromLocal(oursKey));
    texts >> player;
    for (std::string digest; texts >> digest;) ours.push_back(digest);
}

void ProfileSync::SetVersions(uint64_t ack, uint64_t syn) {
    acknowledged = ack;
    sent = syn;
    Utils::SaveToLocal(remoteVersionAckKey, std::to_string(acknowledged));
    Utils::SaveToLocal(remoteVersionSynKey, std::to_string(sent));
    Utils::SaveToLocal(oursKey, fmt::format("{} {}", player, fmt::join(ours, " ")));
}

void ProfileSync::Forget() {
    ours.clear();
    conflict.reset();
    SetVersions(0, 0);
}

void ProfileSync::Step() {
    auto& save = StorageManager::Instance();
    float passed = Clock::Instance().RealDelta();
    RemoteTickTime += passed;
    conflictTick += passed;
    if (conflict && !conflictTaken && conflictTick > conflictInterval) RaiseConflict();

    bool due = save.LocalVersion > acknowledged && (RemoteTickTime > remoteInterval || save.SyncForceRemote);
    if (due && !syncLock && !conflict && APIManager::Instance().HasNetwork() && AccountManager::Instance().HasLogin()) UploadProfile();
}

void ProfileSync::GetOrCreateProfile(std::function<void(bool)> callback) {
    if (!callback) callback = [](bool) {};
    if (!AccountManager::Instance().HasLogin()) return MainLoop::Instance().Post([callback] { callback(false); });
    waiting.Once(std::move(callback)).Forever();

    uint64_t now = StorageManager::Instance().GetStorage<StorageCommon>().PlayerId;
    if (std::exchange(player, now) != now) Forget();   // what the server has of one player says nothing of another

    Protocol::CGetProfile message;
    message.set_old_version(acknowledged);
    Tell(CommonGameEventType::ProfileGetStart);
    int number = BeginRequest();
    APIManager::Instance().Send<Protocol::CGetProfile, Protocol::SGetProfile>(
        message,
        [this, number](const Protocol::SGetProfile&) {
            if (!EndRequest(number)) return;
            Tell(CommonGameEventType::ProfileGetSucess);
            conflict.reset();
            waiting(true);
            EventManager::Instance().Raise(ProfileFetchedEvent{});
        },
        [this, number](ErrorCode code, const std::string& text, const Protocol::SGetProfile* reply) {
            if (!EndRequest(number)) return;
            Tell(CommonGameEventType::ProfileGetFailure, {ToString(code), text});
            if (code == ErrorCode::ProfileNotExistsError) CreateProfile();
            else if (auto save = ServersSave(code, reply)) OnServerProfileConfict(*save);
            else waiting(false);
        });
}

std::string ProfileSync::Remember(std::string_view json) {
    // Of many without an answer the server may have one of the first, sent while the network broke down, or of the last.
    if (ours.size() == mostOurs) ours.erase(ours.begin() + mostOurs / 2);
    ours.push_back(Sha1Of(json));
    return ours.back();
}

std::string ProfileSync::AddSave(Protocol::Profile& message) {
    message.set_json(SaveText());
    message.set_version(StorageManager::Instance().LocalVersion);
    return Remember(message.json());
}

void ProfileSync::CreateProfile() {
    Protocol::CCreateProfile message;
    std::string digest = AddSave(*message.mutable_profile());
    SetVersions(acknowledged, sent);
    Tell(CommonGameEventType::ProfileCreateStart);
    int number = BeginRequest();
    APIManager::Instance().Send<Protocol::CCreateProfile, Protocol::SCreateProfile>(
        message,
        [this, number, digest, version = message.profile().version()](const Protocol::SCreateProfile&) {
            if (!EndRequest(number)) return;
            Tell(CommonGameEventType::ProfileCreateSuccess);
            conflict.reset();
            ours = {digest};
            SetVersions(version, sent);
            waiting(true);
            EventManager::Instance().Raise(ProfileCreatedEvent{});
        },
        [this, number](ErrorCode code, const std::string& text, const Protocol::SCreateProfile*) {
            if (!EndRequest(number)) return;
            Tell(CommonGameEventType::ProfileCreateFailure, {ToString(code), text});
            Log::Warning("The server made no profile: {} {}", ToString(code), text);
            waiting(false);
        });
}

void ProfileSync::UploadProfile() {
    auto& save = StorageManager::Instance();
    save.SyncForceRemote = false;
    RemoteTickTime = 0;

    Protocol::CUpdateProfile message;
    std::string digest = AddSave(*message.mutable_profile());
    message.set_old_version(acknowledged);
    SetVersions(acknowledged, acknowledged >= sent ? save.LocalVersion : sent);

    int number = BeginRequest();
    APIManager::Instance().Send<Protocol::CUpdateProfile, Protocol::SUpdateProfile>(
        message,
        [this, number, digest, version = message.profile().version()](const Protocol::SUpdateProfile& reply) {
            if (!EndRequest(number)) return;
            // A number that was spoilt on its way may soon be another device's. The next upload learns the true one.
            if (reply.profile().version() != version) return;
            ours = {digest};
            SetVersions(version, sent);
        },
        [this, number](ErrorCode code, const std::string& text, const Protocol::SUpdateProfile* reply) {
            if (!EndRequest(number)) return;
            DebugUtil::Log("The save was not uploaded: {} {}", ToString(code), text);
            if (code == ErrorCode::ProfileNotExistsError) CreateProfile();
            else if (auto save = ServersSave(code, reply)) OnServerProfileConfict(*save);
        });
    save.SaveToLocal();
}

void ProfileSync::OnServerProfileConfict(const Profile& serverProfile) {
    if (!serverProfile.Force && std::ranges::count(ours, Sha1Of(serverProfile.Json))) {
        // It came from here, only the answer was lost.
        SetVersions(serverProfile.Version, serverProfile.Version);
        conflict.reset();
        return waiting(true);
    }
    conflict = serverProfile;
    if (serverProfile.Force) {
        ResolveProfileConfict(serverProfile, true);
        return;
    }
    Log::Info("profile conflict: remote_version={} remote_version_ack={} remote_version_local={}, local_version={}",
              serverProfile.Version, acknowledged, sent, StorageManager::Instance().LocalVersion);
    Tell(CommonGameEventType::ProfileConflict, {std::to_string(serverProfile.Version), std::to_string(acknowledged), std::to_string(sent),
                                                std::to_string(StorageManager::Instance().LocalVersion), Text(serverProfile.Force)});
    RaiseConflict();
}

void ProfileSync::RaiseConflict() {
    ProfileConflictEvent event{*conflict};
    conflictTick = 0;
    conflictTaken = true;
    EventManager::Instance().Raise(event);
    conflictTaken = event.Taken;
}

bool ProfileSync::ResolveProfileConfict(const Profile& serverProfile, bool useServer) {
    auto& save = StorageManager::Instance();
    if (useServer && !save.Replace(serverProfile.Json, serverProfile.Version)) {
        conflictTaken = false;
        waiting(false);
        return false;
    }
    EndRequest(BeginRequest());        // what is still under way was asked before this
    if (useServer) ours.clear();
    Remember(serverProfile.Json);
    SetVersions(serverProfile.Version, serverProfile.Version);
    if (!useServer) {
        save.LocalVersion = std::max(save.LocalVersion, acknowledged + 1);   // ahead, so that it is uploaded
        save.SaveToLocal();
    }
    conflict.reset();

    if (useServer) {
        bool clear = save.GetStorage<StorageCommon>().PlayerId == 0u;
        Tell(CommonGameEventType::ProfileReplaced, {Text(clear)});
        EventManager::Instance().Raise(ProfileReplacedEvent{clear});
    }
    Tell(CommonGameEventType::ProfileConflictResolved, {Text(useServer)});
    EventManager::Instance().Raise(ProfileResolvedEvent{useServer});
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
