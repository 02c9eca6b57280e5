// The tables of the dining halls.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/DiningNavConfig.h"

#include <map>

class DiningConfigManager : public Manager<DiningConfigManager> {
public:
    std::shared_ptr<const DiningNavConfig> GetDiningNavCfg(int mapId) const;   // loaded if need be; null if the restaurant has none

    // Tables kept apart from those of the restaurants.
    void InitConfig(int mapId, DiningNavConfig tables) { diningMapCfgs[mapId] = std::move(tables); }
    const DiningNavConfig* GetDiningMapCfg(int mapId) const;

private:
    std::map<int, DiningNavConfig> diningMapCfgs;
};
