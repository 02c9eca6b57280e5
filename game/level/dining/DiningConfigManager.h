// The tables of the dining halls.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/DiningNavConfig.h"

#include <map>

class DiningConfigManager : public Manager<DiningConfigManager> {
public:
    std::shared_ptr<const DiningNavConfig> GetDiningNavCfg(int mapId) const;   // read now if need be; null when there are none

    // Tables that take no part in the restaurants' own ones.
    void InitConfig(int mapId, DiningNavConfig tables) { mDiningMapCfgs[mapId] = std::move(tables); }
    const DiningNavConfig* GetDiningMapCfg(int mapId) const;

private:
    std::map<int, DiningNavConfig> mDiningMapCfgs;
};
