/*
 * Loads the save from the preferences into two records, counts what changes in them and writes
 * both back as one JSON text. Reported changes reach SaveReport::Changed, which raises
 * LocalVersion; Step compares that with lastSavedLocalVersion and calls SaveToLocal when they
 * differ. Init has to come first, as it creates the records. Another save comes in through
 * Replace, which tries it on spare records before it touches the real ones.
 */
#include "game/save/StorageManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Preferences.h"
#include "game/core/SecretUtils.h"
#include "game/core/ServerClock.h"
#include "game/core/TextUtils.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"

namespace {

// Keys of the preferences.
const std::string storageKey = "StorageData", damagedKey = "StorageDataDamaged";
const std::string localVersionKey = "StorageVersion";
const std::string runOnceKey = "RunOnce";   // a member of the stored save too

constexpr float refreshIntervalMax = 64;

enum class Records { All, MayLack };

// Fills records that are new or cleared. Returns false if a value was skipped; `problem` then names the first one.
bool ReadRecords(Json save, Records which, StorageCommon& common, StorageCook& cook, std::string& problem) {
    ReadContext context{.lenient = false};
    auto read = [&](const char* name, StorageBase& record) {
        Json part = save[name];
        // A record that is absent or null is left as it was, which is empty, because Replace has
        // just cleared or created it.
        if (which == Records::MayLack && (!part || part.IsNull())) return;
        ReadPart(context, name, [&] { return ReadSave(record, part, context); });
    };
    read("StorageCommon", common);
    read("StorageCook", cook);
    problem = context.problem;
    return problem.empty();
}

// Keeps a copy of a damaged save, without overwriting an earlier one.
void KeepDamaged(const std::string& save) {
    auto& preferences = Preferences::Instance();
    std::string key = damagedKey;
    // Tries StorageDataDamaged, then StorageDataDamaged2, StorageDataDamaged3 and so on. It stops
    // at a free key or at one that holds this very text, so that starting again with the same
    // damaged save adds no further copy.
    for (int i = 2; preferences.Has(key) && preferences.GetText(key) != save; ++i) key = damagedKey + std::to_string(i);
    preferences.SetText(key, save);
}

std::string Text(const StorageBase& record) {
    std::string text;
    WriteSave(record, AbsentTexts::LeftOut, text);
    return text;
}

}  // namespace

StorageManager::StorageManager() = default;
StorageManager::~StorageManager() = default;

void StorageManager::Created() {
    // By now everything else has been told that the game pauses or quits, and has made its last changes to the save.
    Keep(MainLoop::Instance().Leaving.Add([this] {
        if (inited && LocalVersion != lastSavedLocalVersion) SaveToLocal();
        Preferences::Instance().Flush();
    }));
}

void StorageManager::Init() {
    // The flag is set before loading, so that a call of GetStorage from within the load returns
    // the records instead of loading again.
    if (std::exchange(inited, true)) return;
    common = std::make_unique<StorageCommon>();
    cook = std::make_unique<StorageCook>();
    ReadFromLocal();
}

void StorageManager::Step() {
    if (!inited) return;
    float passed = Clock::Instance().RealDelta();
    localTickTime += passed;
    // A forced write goes out in this step. An ordinary change waits until more than localInterval
    // seconds have passed since the last writing, so a burst of changes costs one write.
    if (SyncForce || (localTickTime > localInterval && LocalVersion != lastSavedLocalVersion)) SaveToLocal();

    refreshTick += passed;
    if (refreshTick <= refreshInterval) return;
    refreshTick = 0;
    // Refresh comes after about 1 second, then after 2, 4, 8 and so on up to 64 more, and from
    // then on every 64.
    refreshInterval = std::min(refreshInterval * 2, refreshIntervalMax);
    common->Refresh();
}

void StorageManager::ReadFromLocal() {
    auto& preferences = Preferences::Instance();
    auto document = JsonDocument::Parse(Utils::ReadFromLocal(storageKey));
    // Stays if parsing fails; ReadRecords replaces it, with an empty text on success, and `whole`
    // follows from that.
    std::string problem = "it is not a JSON object";
    bool readable = document && document->Root().IsObject();
    if (readable) WithoutCounting([&] { ReadRecords(document->Root(), Records::All, *common, *cook, problem); });
    ServerClock::Instance().ContinueFrom(common->ServerTime);

    auto version = ParseNumber<uint64_t>(Utils::ReadFromLocal(localVersionKey));
    LocalVersion = readable ? version.value_or(1) : 0;   // without a version, too, a save may hold progress that the server lacks
    lastSavedLocalVersion = LocalVersion;
    PlayerReturned();
    whole = problem.empty();

    // If the save is lost, so is what new players were given, and it is due again. If only this preference is lost, the save has a copy.
    if (!readable) preferences.Delete(runOnceKey);
    else if (document->Root()[runOnceKey].Bool()) preferences.SetText(runOnceKey, "True");
    if (!whole && preferences.Has(storageKey)) {
        Log::Error("The save is damaged: {}. It is kept as {}", problem, damagedKey);
        KeepDamaged(preferences.GetText(storageKey));
    }
}

void StorageManager::PlayerReturned() {
    LastPlayedBeforeReturn = common->UpdatedAt;
    VersionAtReturn = LocalVersion;
}

void StorageManager::SaveToLocal() {
    localTickTime = 0;
    SyncForce = false;
    WithoutCounting([this] {
        // Until the player plays again, the earlier time is kept, so that writes by the game
        // itself do not pass for play.
        common->UpdatedAt = LastPlayedBeforeReturn ? LastPlayedBeforeReturn : static_cast<uint64_t>(Clock::Instance().UtcNow());
        common->ServerTime = ServerClock::Instance().ToSave();
    });
    std::string text = Write(AbsentTexts::LeftOut);
    // Goes in before the closing brace: {...} becomes {...,"RunOnce":true}. ReadFromLocal restores
    // a lost mark from it.
    if (Preferences::Instance().Has(runOnceKey)) text.insert(text.size() - 1, fmt::format(R"(,"{}":true)", runOnceKey));
    // After a failure lastSavedLocalVersion stays behind, so Step tries a pending change again
    // once the interval has passed.
    if (!Utils::SaveToLocal(storageKey, text)) return;
    Utils::SaveToLocal(localVersionKey, std::to_string(LocalVersion));
    Preferences::Instance().WriteSoon();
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

// Only StorageCook is compared, since StorageCommon carries the times of writing. Both sides are
// written out by Text, so the layout of `json` makes no difference.
bool StorageManager::IsSameGame(std::string_view json) const {
    std::optional<JsonDocument> other = JsonDocument::Parse(json);
    auto theirs = std::make_unique<StorageCook>();
    ReadContext context{.lenient = false};
    return other && ReadSave(*theirs, (*other)["StorageCook"], context) && Text(*theirs) == Text(*cook);
}

bool StorageManager::Replace(std::string_view json, uint64_t version) {
    std::string problem;
    auto document = JsonDocument::Parse(json, &problem);
    StorageCommon trialCommon;
    auto trialCook = std::make_unique<StorageCook>();
    if (document && !document->Root().IsObject()) problem = "it is not a JSON object";
    else if (document) ReadRecords(document->Root(), Records::MayLack, trialCommon, *trialCook, problem);
    if (!document || !problem.empty()) {
        Log::Error("Another save cannot replace this one: {}", problem);
        return false;
    }
    // Emptied and refilled in place, because callers may hold references from GetStorage.
    common->Clear();
    cook->Clear();
    std::string unplayed = Text(*cook);
    ReadRecords(document->Root(), Records::MayLack, *common, *cook, problem);
    if (LastPlayedBeforeReturn) LastPlayedBeforeReturn = common->UpdatedAt;
    ServerClock::Instance().ContinueFrom(common->ServerTime);
    // Must precede SaveToLocal, which would otherwise put the mark into the new save.
    if (common->PlayerId == 0u && Text(*cook) == unplayed) Preferences::Instance().Delete(runOnceKey);   // a fresh start
    // Set after the refilling, because clearing and reading can report changes that raise
    // LocalVersion.
    LocalVersion = VersionAtReturn = version;
    SaveToLocal();
    return true;
}

bool StorageManager::RunOnce(const std::function<void()>& callback) {
    auto& preferences = Preferences::Instance();
    if (preferences.Has(runOnceKey)) return false;
    callback();
    preferences.SetText(runOnceKey, "True");
    SaveToLocal();   // writes the mark and the changes together, so that the disk never has only one of them
    return true;
}

void StorageManager::ClearAll() {
    Preferences::Instance().DeleteAll();
    common->Clear();
    cook->Clear();
}

// Restores rather than resets, so a write or upload that was due before `work` stays due.
template <class Work>
void StorageManager::WithoutCounting(Work work) {
    auto kept = std::tuple(LocalVersion, SyncForce, SyncForceRemote);
    work();
    std::tie(LocalVersion, SyncForce, SyncForceRemote) = kept;
}

void SaveReport::Changed(Save when) {
    auto& manager = StorageManager::Instance();
    ++manager.LocalVersion;
    // Save::Upload forces the local write, too; Save::Later only raises the version and waits for
    // the interval.
    if (when != Save::Later) manager.SyncForce = true;
    if (when == Save::Upload) manager.SyncForceRemote = true;
}

void SaveReport::Removing() { Log::Info("You are deleting some of the contents of the storage, please double check if you really want to do this"); }

void SaveReport::Reordering() { Log::Info("You are changing some structures of the storage, please double check if you really want to do this"); }
