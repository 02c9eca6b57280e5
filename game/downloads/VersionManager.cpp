#include "game/downloads/VersionManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/data/Assets.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/net/Http.h"
#include "game/core/EventManager.h"
#include "game/core/TextUtils.h"
#include "game/downloads/AssetConfigController.h"
#include "game/downloads/AssetUtils.h"
#include "game/downloads/DownloadManager.h"
#include "game/downloads/FilePathTools.h"
#include "game/net/APIManager.h"
#include "game/net/BIManager.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "proto/others.pb.h"

namespace {

constexpr double checkInterval = 24 * 60 * 60;              // seconds for which the server's answers are good
constexpr double protectedUntil = 900 + checkInterval;      // game time until which the first run asks the server only if it must
const std::string exportedKey = "InInitialPacketExported", waitKey = "CheckAppVersionWaitTime";   // preferences

std::string DownloadedFile() { return FilePathTools::GetBundleLoadPath("Version.txt"); }

VersionInfo BuiltIn() {
    AssetRef text = Assets::Instance().FindBuiltIn("versionfile/Version", AssetKind::Text);
    std::optional<VersionInfo> info = text ? VersionInfo::Read(text->First()) : std::nullopt;
    if (!info) Log::Error("versionfile/Version is missing or cannot be read");
    return info.value_or(VersionInfo());
}

std::optional<VersionInfo> Downloaded() { return VersionInfo::Read(Files::Read(DownloadedFile()).value_or("")); }

bool SameHash(const AssetBundleInfo& one, const AssetBundleInfo& other) { return Trimmed(one.HashString) == Trimmed(other.HashString); }

}  // namespace

void VersionManager::Created() {
    localVersionFile = BuiltIn();
    downloadsMatchBuild = !IsNeedPatchVersionAfterOverLayInstall();
}

// ---- The two version files

bool VersionManager::Fresh(double time) { return time >= 0 && Clock::Instance().Time() - time < checkInterval; }

void VersionManager::LoadVersionFile(std::function<void(bool)> done) {
    if (remoteVersionFile && Fresh(lastDownloadRemoteVersionTime)) return done(true);
    std::optional<VersionInfo> downloaded = Downloaded();
    localVersionFile = downloaded ? std::move(*downloaded) : BuiltIn();
    if (OfflineMode) {
        remoteVersionFile = BuiltIn();
        return done(true);
    }
    bool first = loading.Empty();
    loading.Once(std::move(done)).Forever();
    if (first) LoadRemoteVersionFile();
}

void VersionManager::LoadRemoteVersionFile() {
    HttpRequest request{.url = FilePathTools::AssetBundleDownloadPath() + "/" + RemoteVersionFileName(), .timeout = 10, .maxSize = 8 << 20};
    Http::Instance().Send(*this, std::move(request), [this](HttpReply reply) {
        remoteStatus = reply.status;
        // A network that requires a login answers with a web page of its own.
        std::optional<VersionInfo> read = reply.Ok() ? VersionInfo::Read(reply.body) : std::nullopt;
        if (read) {
            remoteVersionFile = std::move(read);
            lastDownloadRemoteVersionTime = Clock::Instance().Time();
            StorageManager::Instance().GetStorage<StorageCommon>().ResVersion = remoteVersionFile->Version;
        } else {
            Log::Info("No version file from the server: status {} {}", reply.status, reply.error);
            remoteVersionFile = BuiltIn();
        }
        std::exchange(loading, {})(read.has_value());
    });
}

void VersionManager::SaveVersionFile() const {
    Files::MakeFolders(FilePathTools::persistentDataPath_Platform());
    Files::Replace(DownloadedFile(), localVersionFile.Write());
}

VersionManager::FileDict VersionManager::GetUpdateFilesDict(const std::string& group, const std::string& bundle) const {
    FileDict wanted;
    const VersionItemInfo* local = localVersionFile.GetVersionItemInfo(group);
    const VersionItemInfo* remote = remoteVersionFile ? remoteVersionFile->GetVersionItemInfo(group) : nullptr;
    if (!remote) {
        if (!local || !remoteVersionFile) Log::Error("No version file has the group {}", group);
        return wanted;
    }
    // The local file decides whether a group is kept up to date as a whole; for new groups, the server's file does.
    bool whole = (local ? local : remote)->UpdateWholeGroup;
    for (auto& [name, offered] : remote->AssetBundles) {
        if (!whole && name != bundle) continue;
        const AssetBundleInfo* here = local ? local->AssetBundles.Find(name) : nullptr;
        if (!here || !SameHash(*here, offered) || !FilePathTools::IsFileExists(name)) wanted[name] = offered.Md5;
    }
    return wanted;
}

std::vector<std::string> VersionManager::GetUpdateFiles(const std::string& group, const std::string& bundle) const {
    std::vector<std::string> names;
    for (auto& [name, md5] : GetUpdateFilesDict(group, bundle)) names.push_back(name);
    return names;
}

void VersionManager::RefreshRemoteToLocal(const std::vector<std::string>& bundles) {
    if (!remoteVersionFile) return Log::Info("The server's version file is not loaded");
    for (auto& [name, remote] : remoteVersionFile->ResGroups) {
        for (auto& [key, bundle] : remote.AssetBundles) {
            if (std::ranges::find(bundles, key) == bundles.end()) continue;
            if (!localVersionFile.GetVersionItemInfo(name))
                localVersionFile.Add(name, {.Version = remote.Version, .UpdateWholeGroup = remote.UpdateWholeGroup});
            localVersionFile.ResGroups[name].AssetBundles[key] = bundle;
        }
    }
    SaveVersionFile();
}

const AssetBundleInfo& VersionManager::GetAssetBundleInfo(const std::string& bundle) const {
    static const AssetBundleInfo unknown;
    const AssetBundleInfo* found = localVersionFile.Find(bundle);
    return found ? *found : unknown;
}

std::string VersionManager::GetResDisplayVersion() const {
    if (!remoteVersionFile) return "v0.0.0";
    std::string version = remoteVersionFile->Version;
    std::ranges::replace(version, '_', '.');
    return version;
}

std::string VersionManager::GetResRootVersion() const { return remoteVersionFile ? remoteVersionFile->Version : ""; }

std::string VersionManager::RemoteVersionFileName() { return fmt::format("Version.{}.txt", AssetConfigController::Instance().VersionCode); }

int VersionManager::GetVersionCode() {
    auto code = ParseNumber<int>(AssetConfigController::Instance().VersionCode);
    if (!code) Log::Warning("version is not in proper format: {}", AssetConfigController::Instance().VersionCode);
    return code.value_or(0);
}

// ---- Installations

bool VersionManager::IsFirstInstall() const { return !Files::Exists(DownloadedFile()); }

bool VersionManager::IsNeedPatchVersionAfterOverLayInstall() const {
    std::optional<VersionInfo> downloaded = Downloaded();
    return !downloaded || downloaded->UniqueID != BuiltIn().UniqueID;
}

Routine VersionManager::PatchVersionAfterOverLayInstall() {
    VersionInfo builtIn = BuiltIn();
    std::optional<VersionInfo> before = Downloaded();
    // Files left by an unknown program cannot be identified, so all are deleted.
    if (!before || before->UniqueID.empty()) Files::Delete(FilePathTools::persistentDataPath_Platform());
    else if (before->UniqueID != builtIn.UniqueID) KeepMatching(*before, builtIn);
    localVersionFile = std::move(builtIn);
    SaveVersionFile();
    downloadsMatchBuild = true;
    co_await CheckInInitialPacketExport(true);
}

// Of the bundles that another build has left here, deletes those that this build has with other content.
void VersionManager::KeepMatching(const VersionInfo& before, VersionInfo& builtIn) {
    for (auto& [name, group] : before.ResGroups) {
        VersionItemInfo* known = builtIn.ResGroups.Find(name);
        if (!known) continue;
        for (auto& [key, old] : group.AssetBundles) {
            AssetBundleInfo* bundle = known->AssetBundles.Find(key);
            if (!bundle || !FilePathTools::IsFileExists(key)) continue;
            if (bundle->HashString == old.HashString) bundle->State = AssetState::ExistInDownLoad;
            else Files::Delete(FilePathTools::GetBundleLoadPath(key));
        }
    }
}

Routine VersionManager::CheckInInitialPacketExport(bool force) {
    VersionInfo builtIn = BuiltIn();
    if (!force && Preferences::Instance().GetText(exportedKey) == builtIn.UniqueID) co_return;
    if (std::optional<VersionInfo> downloaded = Downloaded()) localVersionFile = std::move(*downloaded);

    std::vector<std::string> names;
    for (const BundleGroup& group : AssetConfigController::Instance().Groups) {
        for (bool inside : {true, false}) {
            for (const std::string& name : group.GetInInitialPacketPaths(inside)) {
                // A newer one may have been downloaded since.
                std::string key = name + ".ab", md5 = GetAssetBundleInfo(key).Md5;
                bool right = !force && AssetUtils::BuildFileMd5(FilePathTools::GetBundleLoadPath(key)) == md5;
                if (!right) names.push_back(name);
            }
        }
    }
    struct Export {
        bool done = false;
        std::vector<std::string> failed;
        bool full = false;
    };
    auto copying = std::make_shared<Export>();
    auto done = [copying] { copying->done = true; };
    auto failed = [this, copying](const std::string& name, FileResult error) {
        copying->failed.push_back(name);
        copying->full |= error.DiskFull();
        if (error.DiskFull() && !std::exchange(ToldOfFullDisk, true))
            EventManager::Instance().Raise(ConfirmWindowEvent{"UI_storagefull_notice_text"});
    };
    DownloadManager::Instance().CopyBundleToDownloadFolder(FilePathTools::streamingAssetsPath_Platform(),
                                                           FilePathTools::persistentDataPath_Platform(), names, done, failed);
    auto ended = [copying] { return copying->done; };
    co_await Until(ended);
    if (copying->full) {
        // Deletes all copies: the remaining space belongs to the player's save. The bundles are then read from where they were installed.
        for (const std::string& name : names) Files::Delete(FilePathTools::GetBundleLoadPath(name + ".ab"));
        copying->failed = names;
    }

    for (const std::string& name : names) {
        std::string key = name + ".ab";
        if (std::ranges::find(copying->failed, name) != copying->failed.end()) continue;
        for (auto& [group, item] : builtIn.ResGroups)
            if (const AssetBundleInfo* bundle = item.AssetBundles.Find(key))
                if (VersionItemInfo* local = localVersionFile.ResGroups.Find(group)) local->AssetBundles[key] = *bundle;
    }
    SaveVersionFile();
    if (copying->failed.empty()) Preferences::Instance().SetText(exportedKey, builtIn.UniqueID);
}

// ---- Playing without the server

void VersionManager::StartProtect() {
    lastCheckAppVersionTime = lastDownloadRemoteVersionTime = protectedUntil - checkInterval;
    localVersionFile = BuiltIn();
    remoteVersionFile = BuiltIn();
    SaveVersionFile();
    ProtectMode = true;
}

void VersionManager::StartProtectAndMergeDownloadedVersions(const VersionInfo& downloaded) {
    StartProtect();
    for (auto& [name, group] : downloaded.ResGroups) {
        for (VersionInfo* file : {&localVersionFile, &*remoteVersionFile}) {
            if (!file->GetVersionItemInfo(name)) file->Add(name, group);
            for (auto& [key, bundle] : group.AssetBundles)
                if (!file->Find(name, key)) file->ResGroups[name].AssetBundles[key] = bundle;
        }
    }
    SaveVersionFile();
}

void VersionManager::EndProtect() {
    lastCheckAppVersionTime = lastDownloadRemoteVersionTime = -checkInterval;
    OfflineMode = ProtectMode = false;
    Stop(watcher);
}

void VersionManager::StartOfflineMode() {
    OfflineMode = true;
    Stop(watcher);
    watcher = Run(WatchNetwork());
}

bool VersionManager::GoOnline() {
    if (Device::Instance().network == NetworkKind::None) return false;
    if (ProtectMode || OfflineMode) EndProtect();
    return true;
}

Routine VersionManager::WatchNetwork() {
    co_await RealSeconds(10);
    while (!APIManager::Instance().HasNetwork()) co_await RealSeconds(1);
    OfflineMode = false;
}

// ---- The program itself

static Json ObjectIn(Json value, std::optional<JsonDocument>& held) {   // some settings hold an object as text
    if (!value.IsText()) return value;
    held = JsonDocument::Parse(value.Text());
    return held ? held->Root() : Json();
}

void VersionManager::CheckAppVersion(std::function<void(AppUpdateResult)> done, float nextWaitTimeWhenForce) {
    if (OfflineMode || Fresh(lastCheckAppVersionTime)) return done(versionStatus);
    lastCheckAppVersionTime = Clock::Instance().Time();
    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::CheckUpdateStart);

    auto answer = std::make_shared<Signal<AppUpdateResult>>();   // called once, by the timeout or the server's answer
    answer->Once(std::move(done)).Forever();
    Run([this, answer, wait = Preferences::Instance().GetFloat(waitKey)]() -> Routine {
        co_await RealSeconds(wait);
        (*answer)(versionStatus);
    });
    using namespace Tessaly::Network::API::Protocol;
    CGetConfig request;
    request.set_route("minSupportAppVer");
    APIManager::Instance().Send(
        *this, request,
        [this, answer, nextWaitTimeWhenForce](const SGetConfig& reply) {
            ReadAppVersion(reply.config().json(), nextWaitTimeWhenForce);
            (*answer)(versionStatus);
        },
        [this, answer](ErrorCode code, const std::string& text, const SGetConfig*) {
            Log::Info("check version get config failed with errno = {} errmsg = {}", ToString(code), text);
            versionStatus = AppUpdateResult::Newest;
            BIManager::Instance().SendCommonGameEvent(CommonGameEventType::CheckUpdateFailure, {ToString(code), text});
            (*answer)(versionStatus);
        });
}

void VersionManager::ReadAppVersion(const std::string& config, float waitWhenForce) {
    static constexpr const char* names[] = {"Newest", "Suggested", "Force"};
    auto document = JsonDocument::Parse(config);
    std::optional<JsonDocument> held;
    Json root = document ? document->Root() : Json();
    int newest = CommonUtils::StringToInt(root["google"].AsPlainText());
    bool force = CommonUtils::Parse<bool>(ObjectIn(root["force"], held)["google"].AsPlainText());
    Log::Info("localVersionCode : {}   remoteVersionCode : {}", Device::Instance().versionCode, newest);

    versionStatus = Device::Instance().versionCode >= newest ? AppUpdateResult::Newest
                    : force                                  ? AppUpdateResult::Force
                                                             : AppUpdateResult::Suggested;
    Preferences::Instance().SetFloat(waitKey, versionStatus == AppUpdateResult::Force ? waitWhenForce : 0);
    EventManager::Instance().Raise(CheckUpdateEvent{CheckUpdateEventType::CHECK_UPDATE_EVENT_TYPE_FINISH, versionStatus});
    BIManager::Instance().SendCommonGameEvent(CommonGameEventType::CheckUpdateSuccess, {names[static_cast<int>(versionStatus)]});
}
