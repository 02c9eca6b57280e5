/*
 * Reports the version as loaded, newest and in no need of patching; the update list is empty, and
 * both routines end without doing work. The state it changes is a pair of flags, ProtectMode and
 * OfflineMode.
 */
#include "game/net/VersionManager.h"

void VersionManager::LoadVersionFile(std::function<void(bool)> done) { if (done) done(true); }

OrderedMap<std::string, std::string> VersionManager::GetUpdateFilesDict(const std::string&, const std::string&) const {
    return {};
}

void VersionManager::RefreshRemoteToLocal(const std::vector<std::string>&) {}

std::string VersionManager::GetResDesplayVersion() const { return "v0.0.0"; }

bool VersionManager::IsFirstInstall() const { return false; }

bool VersionManager::IsNeedPatchVersionAfterOverLayInstall() const { return false; }

Routine VersionManager::PatchVersionAfterOverLayInstall() { co_return; }

Routine VersionManager::CheckInInitialPacketExport(bool) { co_return; }

// Leaves OfflineMode as it was, whereas EndProtect resets both flags.
void VersionManager::StartProtect() { ProtectMode = true; }

// Offline mode ends together with protection, so one meant to outlast it has to be started after
// this call.
void VersionManager::EndProtect() { OfflineMode = ProtectMode = false; }

void VersionManager::StartOfflineMode() { OfflineMode = true; }

void VersionManager::CheckAppVersion(std::function<void(AppUpdateResult)> done, float) { if (done) done(AppUpdateResult::Newest); }
