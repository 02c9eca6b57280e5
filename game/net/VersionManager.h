// Which bundles of the content are here, and which the server has: so what must be downloaded before a scene can be shown.
//
//     versions.EndProtect();                                  // the server is asked from now on
//     versions.LoadVersionFile([](bool reached) { ... });
//     for (auto& [bundle, md5] : versions.GetUpdateFilesDict("MapRes", "ui/map2.ab")) ... DownloadManager ...
//     versions.RefreshRemoteToLocal({"ui/map2.ab"});          // after each that has come
#pragma once

#include "engine/core/Manager.h"
#include "game/net/AppUpdateResult.h"
#include "game/net/VersionInfo.h"

class VersionManager : public Manager<VersionManager> {
public:
    using FileDict = OrderedMap<std::string, std::string>;   // the digest of each file, by its name

    // False: the server does not answer, or makes no sense. Answered once; inside the call when the server was asked within a
    // day, or need not be asked.
    void LoadVersionFile(std::function<void(bool)> done);
    // What is missing or outdated: of a group that is kept up to date as a whole ("CommonRes", "ConfigRes") everything, of the
    // others this one bundle.
    FileDict GetUpdateFilesDict(const std::string& group, const std::string& bundle = {}) const;
    // These are here now as the server has them: after a download, and for files that were found to be right already.
    void RefreshRemoteToLocal(const std::vector<std::string>& bundles);
    const AssetBundleInfo& GetAssetBundleInfo(const std::string& bundle) const;   // as it is here; an empty one when unknown

    std::string GetResDisplayVersion() const;           // "v1.0.0"
    std::string GetResRootVersion() const;              // "v1_0_0", the server's folder
    const VersionInfo* GetRemoteVersion() const { return remoteVersionFile ? &*remoteVersionFile : nullptr; }
    static std::string RemoteVersionFileName();         // "Version.1.txt"
    static int GetVersionCode();

    std::vector<std::string> GetUpdateFiles(const std::string& group, const std::string& bundle) const;   // without their digests
    std::vector<std::string> GetFilesInGroup(const std::string& group) const { return localVersionFile.GetAssetBundlesByKey(group); }
    const VersionItemInfo* GetGroupVersion(const std::string& group) const { return localVersionFile.GetVersionItemInfo(group); }

    // -- At the first loading of a run: co_await the patch if it is needed, else the export.
    bool IsFirstInstall() const;
    bool IsNeedPatchVersionAfterOverLayInstall() const;
    Routine PatchVersionAfterOverLayInstall();          // another build of the game was here before, or none
    Routine CheckInInitialPacketExport(bool force = false);   // puts the bundles that came with the game where downloads lie
    bool DownloadsFit() const { return fits; }          // until the patch, another build's may lie there

    bool ToldFull = false;                              // the player knows that the disk has no room; until he tries again

    // -- Times without the server
    void StartProtect();                                // the first run plays what came with the game
    void StartProtectAndMergeDownloadedVersions(const VersionInfo& downloaded);   // the same, and what was downloaded before
    void EndProtect();                                  // asks the server again, also after StartOfflineMode
    void StartOfflineMode();                            // until there is a network again
    bool GoOnline();                                    // the player wants something of the server now; false: there is no network
    bool OfflineMode = false, ProtectMode = false;

    // Whether there is a newer program. Answered once, after the wait that the last answer has set, with what is known by then;
    // `nextWaitTimeWhenForce` is the one to set when the player must update.
    void CheckAppVersion(std::function<void(AppUpdateResult)> done, float nextWaitTimeWhenForce = 0);
    bool IsAppInReview() const { return false; }        // that is only asked of one maker's phones
    int GetIOSVersionCodeOnline() const { return -1; }

private:
    void Created() override;

    static bool Fresh(double time);                     // whether an answer of then is still good
    void LoadRemoteVersionFile();
    void SaveVersionFile() const;
    static void KeepFitting(const VersionInfo& before, VersionInfo& builtIn);
    Routine WatchNetwork();
    void TakeAppVersion(const std::string& config, float waitWhenForce);

    VersionInfo localVersionFile;                       // of what is here
    std::optional<VersionInfo> remoteVersionFile;       // of what the server has; while it is silent, the built-in one
    Signal<bool> loading;                               // who waits for the server's file
    double lastDownloadRemoteVersionTime = -1, lastCheckAppVersionTime = -1;   // game time
    AppUpdateResult versionStatus = AppUpdateResult::Newest;
    bool fits = false;
    Ref<Task> watcher;                                  // of the network, while offline
};
