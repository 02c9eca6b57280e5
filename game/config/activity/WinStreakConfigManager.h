// The table of the activity in which levels won in a row bring boosts for the next one.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/activity/ServerTables.h"

struct WinStreakConfig {
    int Id = 0;
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value
    int MinWinLevelAmount = 0;                       // levels to win in a row
    std::vector<int> BuffReward;                     // ids of the boosts
    ColumnList Columns() const;
};

struct WinStreakTables {
    std::vector<WinStreakConfig> WinStreakConfigs;
    void Read(TableReader& file);
};

class WinStreakConfigManager : public Manager<WinStreakConfigManager>, public ServerTables<WinStreakTables> {
public:
    bool InitConfigs(const std::string& configJson) { return ReplaceTables("WinStreakConfigManager", configJson); }

    const WinStreakConfig* GetWinStreakConfig() const { return WinStreakConfigs.empty() ? nullptr : &WinStreakConfigs.front(); }
};
