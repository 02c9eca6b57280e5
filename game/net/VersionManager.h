// Which versions of the downloaded content are here, and which the server has.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"
#include "game/net/AppUpdateResult.h"

class VersionManager : public Manager<VersionManager> {
public:
    void LoadVersionFile(std::function<void(bool)> done);   // false: the server does not answer
    // What is missing or outdated of a group ("MapRes") or of one bundle in it: its name and digest.
    OrderedMap<std::string, std::string> GetUpdateFilesDict(const std::string& group, const std::string& bundle = {}) const;
    void RefreshRemoteToLocal(const std::vector<std::string>& bundles);   // those are downloaded
    std::string GetResDesplayVersion() const;

    // At the first loading of a run: co_await them in this order, the second only if the first says so.
    bool IsFirstInstall() const;
    bool IsNeedPatchVersionAfterOverLayInstall() const;
    Routine PatchVersionAfterOverLayInstall();
    Routine CheckInInitialPacketExport(bool force);

    void StartProtect();                                    // the first run plays what came with the game
    void EndProtect();                                      // asks the server again
    void StartOfflineMode();                                // until there is a network again
    void CheckAppVersion(std::function<void(AppUpdateResult)> done, float nextWaitTimeWhenForce = 0);

    bool OfflineMode = false, ProtectMode = false;
};
