#include "game/world/LevelUtils.h"

#include "game/boot/ClientMgr.h"
#include "game/core/TimeUtils.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"

namespace CommonUtils {

static StorageCook& Save() { return StorageManager::Instance().GetStorage<StorageCook>(); }

void LevelPassed(int levelId) {
    auto& results = ClientMgr::Instance().GetStorageCookUpgradeData(GetMapIdByLevelId(levelId)).LevelResults;
    StorageCookLevelResult& result = results.GetOrAdd(std::to_string(levelId));
    result.Success = true;
    result.Time = GetTimeStamp();
}

bool IsPassedLevel(int levelId) { return ClientMgr::Instance().GetCurMapPassLevelCount(GetMapIdByLevelId(levelId)) >= levelId; }

bool IsLevelUnlocked(int levelId) {
    return GetLevelIndex(levelId) == 1 ? ClientMgr::Instance().IsUnlock(GetMapIdByLevelId(levelId)) : IsPassedLevel(levelId - 1);
}

int GetUnlockedLevel() {
    const auto& maps = Save().UpgradeData.MapUnlockOrder;
    int newest = maps.Empty() ? 1 : maps[maps.Size() - 1];
    return std::max(ClientMgr::Instance().MaxLevel() + 1, GetLevelId(newest, 1));
}

bool IsReunlockLevel(int levelId) { return Save().ReunlockLevelIds.Contains(std::to_string(levelId)); }

bool HasClaimedWorldProgressReward(int worldId, int star) { return Save().WorldProgressReward.Get(std::to_string(worldId)) >= star; }

void ClaimWorldProgressReward(int worldId, int star) { Save().WorldProgressReward.Set(std::to_string(worldId), star); }

}  // namespace CommonUtils
