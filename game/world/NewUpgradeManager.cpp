#include "game/world/NewUpgradeManager.h"

#include "game/world/ClientMgr.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/core/TextUtils.h"
#include "game/save/StorageMaps.h"

static StorageCookUpgradeData& Bought(int mapId) {
    return ClientMgr::Instance().GetStorageCookUpgradeData(mapId ? mapId : ClientMgr::Instance().CurrGameInId());
}

int NewUpgradeManager::GetLevel(int upgradeId, int mapId) const { return Bought(mapId).UpgradeLevels.Get(std::to_string(upgradeId)); }

int NewUpgradeManager::GetReputationByMap(int mapId) const {
    auto tables = MapConfigManager::Instance().GetMapConfigSet(mapId);
    int sum = 0;
    for (auto& [id, level] : Bought(mapId).UpgradeLevels)
        if (const UpgradeConfig* row = tables ? tables->GetUpConfigs(CommonUtils::StringToInt(id), level) : nullptr) sum += row->Reputation;
    return sum;
}
