#include "game/save/StorageManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Preferences.h"
#include "game/core/DebugUtil.h"
#include "game/core/SecretUtils.h"
#include "game/save/ProfileSync.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"

#include <charconv>

namespace {

// Keys of the preferences.
const std::string storageKey = "StorageData", damagedKey = "StorageDataDamaged";
const std::string localVersionKey = "StorageVersion";
const std::string runOnceKey = "RunOnce";

constexpr float refreshIntervalMax = 64;

// Fills records that are new or cleared. False when something was passed over, and `problem` then names it.
bool ReadRecords(Json save, StorageCommon& common, StorageCook& cook, std::string& problem) {
    ReadContext context{.lenient = false};
    ReadPart(context, "StorageCommon", [&] { return ReadSave(common, save["StorageCommon"], context); });
    ReadPart(context, "StorageCook", [&] { return ReadSave(cook, save["StorageCook"], context); });
    problem = context.problem;
    return problem.empty();
}

}  // namespace

StorageManager::StorageManager() = default;
StorageManager::~StorageManager() = default;

void StorageManager::Created() {
    // By now all others have heard that the game is left, and have changed what they had to.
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
    float passed = Clock::Instance().RealDelta();
    LocalTickTime += passed;
    if (SyncForce || (LocalTickTime > localInterval && LocalVersion != lastSavedLocalVersion)) SaveToLocal();

    refreshTick += passed;
    if (refreshTick <= refreshInterval) return;
    refreshTick = 0;
    refreshInterval = std::min(refreshInterval * 2, refreshIntervalMax);
    common->Refresh();
}

void StorageManager::ReadFromLocal() {
    auto& preferences = Preferences::Instance();
    auto& profile = ProfileSync::Instance();
    auto document = JsonDocument::Parse(Utils::ReadFromLocal(storageKey));
    std::string problem = "it is no save";
    bool readable = document && document->Root().IsObject();
    if (readable) Uncounted([&] { ReadRecords(document->Root(), *common, *cook, problem); });

    std::string version = Utils::ReadFromLocal(localVersionKey);
    if (!readable || std::from_chars(version.data(), version.data() + version.size(), LocalVersion).ec != std::errc())
        LocalVersion = readable ? std::max(profile.RemoteVersionACK(), profile.RemoteVersionSYN()) : 0;
    lastSavedLocalVersion = LocalVersion;

    // What is missing here may still stand on the server, which must not lose it to this save unasked.
    if (!problem.empty()) profile.Forget();
    if (!readable) preferences.Delete(runOnceKey);   // what new players are given is gone as well
    if (!problem.empty() && preferences.Has(storageKey)) {
        Log::Error("The save is damaged: {}. It is kept as {}", problem, damagedKey);
        preferences.SetText(damagedKey, preferences.GetText(storageKey));
    }
}

void StorageManager::SaveToLocal() {
    LocalTickTime = 0;
    SyncForce = false;
    Uncounted([this] { common->UpdatedAt = static_cast<uint64_t>(Clock::Instance().UtcNow()); });
    if (!Utils::SaveToLocal(storageKey, Write(AbsentTexts::LeftOut))) return;
    Utils::SaveToLocal(localVersionKey, std::to_string(LocalVersion));
    Preferences::Instance().Hurry();
    lastSavedLocalVersion = LocalVersion;
}

std::string StorageManager::Write(AbsentTexts absent) const {
    std::string text = R"({"StorageCommon":)";
    WriteSave(*common, absent, text);
    text += R"(,"StorageCook":)";
    WriteSave(*cook, absent, text);
    return text += '}';
}

std::string StorageManager::ToJson() const { return Write(AbsentTexts::Null); }

bool StorageManager::Replace(std::string_view json, uint64_t version) {
    std::string problem;
    auto document = JsonDocument::Parse(json, &problem);
    StorageCommon trialCommon;
    auto trialCook = std::make_unique<StorageCook>();
    if (!document || !ReadRecords(document->Root(), trialCommon, *trialCook, problem)) {
        Log::Error("Another save cannot take the place of this one: {}", problem);
        return false;
    }
    common->Clear();
    cook->Clear();
    ReadRecords(document->Root(), *common, *cook, problem);
    LocalVersion = version;
    SaveToLocal();
    return true;
}

bool StorageManager::RunOnce(const std::function<void()>& callback) {
    auto& preferences = Preferences::Instance();
    if (preferences.Has(runOnceKey)) return false;
    callback();
    SaveToLocal();   // the disk never has the one without the other
    preferences.SetText(runOnceKey, "True");
    return true;
}

void StorageManager::ClearAll() {
    Preferences::Instance().DeleteAll();
    common->Clear();
    cook->Clear();
    ProfileSync::Instance().ResolveProfileConfict({ToJson(), 0, true}, true);
}

template <class Work>
void StorageManager::Uncounted(Work work) {
    auto kept = std::tuple(LocalVersion, SyncForce, SyncForceRemote);
    work();
    std::tie(LocalVersion, SyncForce, SyncForceRemote) = kept;
}

void SaveReport::Changed(Save when) {
    auto& manager = StorageManager::Instance();
    ++manager.LocalVersion;
    if (when != Save::Later) manager.SyncForce = true;
    if (when == Save::Upload) manager.SyncForceRemote = true;
}

void SaveReport::Removing() { DebugUtil::Log("You are deleting some of the contents of the storage, please double check if you really want to do this"); }

void SaveReport::Reordering() { DebugUtil::Log("You are changing some structures of the storage, please double check if you really want to do this"); }
