#include "game/save/StorageManager.h"

#include "engine/core/Clock.h"
#include "engine/data/Ciphers.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Preferences.h"
#include "game/core/DebugUtil.h"
#include "game/core/RijndaelManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"

#include <charconv>

namespace {

// Keys of the preferences. All but the last hold enciphered texts.
const std::string storageKey = "StorageData", damagedKey = "StorageDataDamaged";
const std::string localVersionKey = "StorageVersion", remoteVersionAckKey = "RemoteStorageVersion",
                  remoteVersionSynKey = "RemoteVersionLocal";
const std::string runOnceKey = "RunOnce";

constexpr float localInterval = 1;   // least seconds between two writings of ordinary changes

std::optional<std::string> ReadText(const std::string& key) {
    std::optional<std::string> bytes = FromBase64(Preferences::Instance().GetText(key));
    if (!bytes || bytes->empty()) return {};
    return RijndaelManager::Instance().DecryptStringFromBytes(*bytes);
}

std::optional<uint64_t> ReadVersion(const std::string& key) {
    std::string text = ReadText(key).value_or("");
    uint64_t version = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), version);
    if (text.empty() || error != std::errc() || end != text.data() + text.size()) return {};
    return version;
}

bool StoreText(const std::string& key, std::string_view text) {
    std::string bytes = RijndaelManager::Instance().EncryptStringToBytes(text);
    if (bytes.empty()) return false;   // better the old value than none
    Preferences::Instance().SetText(key, ToBase64(bytes));
    return true;
}

}  // namespace

StorageManager::StorageManager() = default;
StorageManager::~StorageManager() = default;

void StorageManager::Created() {
    Keep(MainLoop::Instance().Leaving.Add([this] {
        if (inited && LocalVersion != lastSavedLocalVersion) SaveToLocal();
        Preferences::Instance().Flush();
    }));
}

void StorageManager::Init() {
    if (std::exchange(inited, true)) return;
    common = std::make_unique<StorageCommon>();
    cook = std::make_unique<StorageCook>();
    ReadFromLocal();
}

void StorageManager::Step() {
    if (!inited) return;
    LocalTickTime += Clock::Instance().RealDelta();
    if (SyncForce || (LocalTickTime > localInterval && LocalVersion != lastSavedLocalVersion)) SaveToLocal();
}

void StorageManager::SaveToLocal() {
    Uncounted([this] { common->UpdatedAt = static_cast<uint64_t>(Clock::Instance().UtcNow()); });
    if (!StoreText(storageKey, WriteRecords(AbsentTexts::LeftOut))) return Log::Error("The save could not be enciphered");
    StoreText(localVersionKey, std::to_string(LocalVersion));
    StoreText(remoteVersionAckKey, std::to_string(RemoteVersionACK));
    StoreText(remoteVersionSynKey, std::to_string(RemoteVersionSYN));
    lastSavedLocalVersion = LocalVersion;
    LocalTickTime = 0;
    SyncForce = false;
}

void StorageManager::ReadFromLocal() {
    auto& preferences = Preferences::Instance();
    std::optional<uint64_t> local = ReadVersion(localVersionKey);
    RemoteVersionACK = ReadVersion(remoteVersionAckKey).value_or(0);
    RemoteVersionSYN = ReadVersion(remoteVersionSynKey).value_or(0);

    std::optional<std::string> json = ReadText(storageKey);
    Loaded loaded = json ? FromJson(*json) : Loaded::Nothing;
    if (loaded != Loaded::Whole) {
        // What is missing here may still stand on the server. A save that follows on no version of it cannot replace it
        // before the player was asked.
        RemoteVersionACK = RemoteVersionSYN = 0;
        if (preferences.Has(storageKey)) {
            Log::Error("The save is damaged{}; it is kept as {}", loaded == Loaded::Partly ? " in part" : "", damagedKey);
            preferences.SetText(damagedKey, preferences.GetText(storageKey));
        }
    }
    if (loaded == Loaded::Nothing) {
        local = 0;
        preferences.Delete(runOnceKey);   // what a new player is given is gone as well
    }
    LocalVersion = lastSavedLocalVersion = local.value_or(std::max(RemoteVersionACK, RemoteVersionSYN));
    DebugUtil::Log("save read: version {}, on the server {}, sent {}", LocalVersion, RemoteVersionACK, RemoteVersionSYN);
}

std::string StorageManager::WriteRecords(AbsentTexts absent) const {
    std::string text = R"({"StorageCommon":)";
    WriteSave(*common, absent, text);
    text += R"(,"StorageCook":)";
    WriteSave(*cook, absent, text);
    return text += '}';
}

std::string StorageManager::ToJson() const { return WriteRecords(AbsentTexts::Null); }

StorageManager::Loaded StorageManager::FromJson(std::string_view json) {
    ReadContext context{.lenient = false};
    auto document = JsonDocument::Parse(json, &context.problem);
    if (!document || !document->Root().IsObject()) return Loaded::Nothing;
    Uncounted([&] {
        ReadPart(context, "StorageCommon", [&] { return ReadSave(*common, (*document)["StorageCommon"], context); });
        ReadPart(context, "StorageCook", [&] { return ReadSave(*cook, (*document)["StorageCook"], context); });
    });
    if (context.problem.empty()) return Loaded::Whole;
    Log::Error("Of the save could not be read: {}", context.problem);
    return Loaded::Partly;
}

template <class Work>
void StorageManager::Uncounted(Work work) {
    auto kept = std::tuple(LocalVersion, SyncForce, SyncForceRemote);
    work();
    std::tie(LocalVersion, SyncForce, SyncForceRemote) = kept;
}

bool StorageManager::RunOnce(const std::function<void()>& callback) {
    auto& preferences = Preferences::Instance();
    if (preferences.Has(runOnceKey)) return false;
    callback();
    SaveToLocal();   // so that the disk never has the one without the other
    preferences.SetText(runOnceKey, "True");
    return true;
}

void SaveReport::Changed(Save when) {
    auto& manager = StorageManager::Instance();
    ++manager.LocalVersion;
    if (when != Save::Later) manager.SyncForce = true;
    if (when == Save::Upload) manager.SyncForceRemote = true;
}

void SaveReport::Removing() { DebugUtil::Log("Something is deleted from the save: is this meant?"); }

void SaveReport::Reordering() { DebugUtil::Log("Something in the save is put in another order: is this meant?"); }
