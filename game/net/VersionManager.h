// Which versions of the downloaded content are here, and which the server has.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"

class VersionManager : public Manager<VersionManager> {
public:
    void LoadVersionFile(std::function<void(bool)> done);   // false: the server does not answer
    // What is missing or outdated of a group ("MapRes") or of one bundle in it: its name and digest.
    OrderedMap<std::string, std::string> GetUpdateFilesDict(const std::string& group, const std::string& bundle = {}) const;
    void RefreshRemoteToLocal(const std::vector<std::string>& bundles);   // those are downloaded
    std::string GetResDesplayVersion() const;
    void EndProtect();                                      // asks the server again

    bool OfflineMode = false, ProtectMode = false;
};
