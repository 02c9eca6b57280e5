#include "game/save/StorageManager.h"

#include "engine/core/Clock.h"
#include "game/core/DebugUtil.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"

StorageManager::StorageManager() = default;
StorageManager::~StorageManager() = default;

void StorageManager::Init() {
    if (std::exchange(inited, true)) return;
    common = std::make_unique<StorageCommon>();
    cook = std::make_unique<StorageCook>();
}
void StorageManager::Created() {}
void StorageManager::Step() {}

void SaveReport::Changed(Save when) {
    auto& manager = StorageManager::Instance();
    ++manager.LocalVersion;
    if (when != Save::Later) manager.SyncForce = true;
    if (when == Save::Upload) manager.SyncForceRemote = true;
}

void SaveReport::Removing() { DebugUtil::Log("Something is deleted from the save: is this meant?"); }

void SaveReport::Reordering() { DebugUtil::Log("Something in the save is put in another order: is this meant?"); }
