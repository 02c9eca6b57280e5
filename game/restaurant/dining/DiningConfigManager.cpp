/*
 * Looks up the dining tables of a restaurant, either in its map config or among those registered
 * here.
 */
#include "game/restaurant/dining/DiningConfigManager.h"

#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"

std::shared_ptr<const DiningNavConfig> DiningConfigManager::GetDiningNavCfg(int mapId) const {
    MapConfigManager::Set tables = MapConfigManager::Instance().GetMapConfigSet(mapId);
    // Points at the member but shares ownership of the whole set, so the set lives as long as the
    // result.
    return tables ? std::shared_ptr<const DiningNavConfig>(tables, &tables->diningNavCfg) : nullptr;
}

const DiningNavConfig* DiningConfigManager::GetDiningMapCfg(int mapId) const {
    auto found = diningMapCfgs.find(mapId);
    return found == diningMapCfgs.end() ? nullptr : &found->second;
}
