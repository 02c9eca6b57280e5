// Knows which bundles are on this device and which the server has, so what must be downloaded before a scene can be shown.
//
//     versions.EndProtect();                                  // the server is asked from now on
//     versions.LoadVersionFile([](bool reached) { ... });
//     for (auto& [bundle, md5] : versions.GetUpdateFilesDict("MapRes", "ui/map2.ab")) ... DownloadManager ...
//     versions.RefreshRemoteToLocal({"ui/map2.ab"});          // after each that has come
#pragma once

#include "engine/core/Manager.h"
#include "game/downloads/VersionInfo.h"
#include "game/net/AppUpdateResult.h"

class VersionManager : public Manager<VersionManager> {
public:
    using FileDict = OrderedMap<std::string, std::string>;   // the digest of each file, by its name

    // Calls back once: with false if the server does not answer, or sends no valid file. Within the call, if the server answered less
    // than a day ago or need not be asked.
    void LoadVersionFile(std::function<void(bool)> done);
    // What is missing or outdated: any bundle of a group that is kept up to date as a whole ("CommonRes", "ConfigRes"), or only the given
    // one of other groups.
    FileDict GetUpdateFilesDict(const std::string& group, const std::string& bundle = {}) const;
    // Notes that these bundles are now as the server has them: after a download, or because they were up to date already.
    void RefreshRemoteToLocal(const std::vector<std::string>& bundles);
    const AssetBundleInfo& GetAssetBundleInfo(const std::string& bundle) const;   // the one on this device; an empty one if unknown

    std::string GetResDisplayVersion() const;           // "v1.0.0"
    std::string GetResRootVersion() const;              // "v1_0_0", the server's folder
    const VersionInfo* GetRemoteVersion() const { return remoteVersionFile ? &*remoteVersionFile : nullptr; }
    int RemoteStatus() const { return remoteStatus; }   // the HTTP status of the server's last answer; 0 if it did not answer
    static std::string RemoteVersionFileName();         // "Version.1.txt"
    static int GetVersionCode();

    std::vector<std::string> GetUpdateFiles(const std::string& group, const std::string& bundle) const;   // without their digests
    std::vector<std::string> GetFilesInGroup(const std::string& group) const { return localVersionFile.GetAssetBundlesByKey(group); }
    const VersionItemInfo* GetGroupVersion(const std::string& group) const { return localVersionFile.GetVersionItemInfo(group); }

    // -- At the first loading of a run: co_await the patch if it is needed, else the export.
    bool IsFirstInstall() const;
    bool IsNeedPatchVersionAfterOverLayInstall() const;
    Routine PatchVersionAfterOverLayInstall();          // needed if another build, or none, was installed before
    Routine CheckInInitialPacketExport(bool force = false);   // copies the bundles that came with the game to the download folder
    bool DownloadsMatchBuild() const { return downloadsMatchBuild; }   // false while a patch is needed: downloads may be another build's

    bool ToldOfFullDisk = false;                        // the player was told that the disk is full, and need not hear it again for now

    // -- Playing without the server
    void StartProtect();                                // the first run uses only what came with the game
    void StartProtectAndMergeDownloadedVersions(const VersionInfo& downloaded);   // the same, and what was downloaded before
    void EndProtect();                                  // asks the server again, also after StartOfflineMode
    void StartOfflineMode();                            // until there is a network again
    bool GoOnline();                                    // called when the player needs the server; returns false if there is no network
    bool OfflineMode = false, ProtectMode = false;

    // Whether there is a newer version of the program. Calls back once, with what is known by then: when the server answers, but at the
    // latest after the wait that its last answer has set. Within the call, if the server was asked less than a day ago, or while offline. If
    // the player must update, `nextWaitTimeWhenForce` is the next wait, in seconds.
    void CheckAppVersion(std::function<void(AppUpdateResult)> done, float nextWaitTimeWhenForce = 0);
    bool IsAppInReview() const { return false; }        // only matters on phones of another maker
    int GetIOSVersionCodeOnline() const { return -1; }

private:
    void Created() override;

    static bool Fresh(double time);                     // whether an answer from that time is still valid
    void LoadRemoteVersionFile();
    void SaveVersionFile() const;
    static void KeepMatching(const VersionInfo& before, VersionInfo& builtIn);
    Routine WatchNetwork();
    void ReadAppVersion(const std::string& config, float waitWhenForce);

    VersionInfo localVersionFile;                       // for the bundles on this device
    std::optional<VersionInfo> remoteVersionFile;       // for those of the server; the built-in file if it does not answer
    int remoteStatus = 0;
    Signal<bool> loading;                               // callbacks that wait for the server's file
    double lastDownloadRemoteVersionTime = -1, lastCheckAppVersionTime = -1;   // game time
    AppUpdateResult versionStatus = AppUpdateResult::Newest;
    bool downloadsMatchBuild = false;
    Ref<Task> watcher;                                  // waits for a network while offline
};
