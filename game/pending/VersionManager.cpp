#include "game/net/VersionManager.h"

void VersionManager::LoadVersionFile(std::function<void(bool)> done) { if (done) done(false); }

OrderedMap<std::string, std::string> VersionManager::GetUpdateFilesDict(const std::string&, const std::string&) const {
    return {};
}

void VersionManager::RefreshRemoteToLocal(const std::vector<std::string>&) {}

std::string VersionManager::GetResDesplayVersion() const { return "v0.0.0"; }

void VersionManager::EndProtect() {}
