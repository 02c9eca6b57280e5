// The tables of the activity in which candy is collected.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/activity/ActivityConfigManagerInterface.h"
#include "game/config/activity/ServerTables.h"

struct HalloweenCandyActivityConfig {
    int Id = 0;
    std::vector<int> OpenType, OpenTypeParam;
    std::string FinalReward;                         // "101,5#201,100"
    std::string Hat, Music;                          // as in ActivityConfig
    ColumnList Columns() const;
};

struct HalloweenCandyStageConfig {                   // a box; opened in this order
    int Id = 0;
    int NeedCandy = 0;
    std::string Reward;
    int Water = 0;                                   // what the box adds to the water limit
    ColumnList Columns() const;
};

struct HalloweenCandyTables {
    std::vector<HalloweenCandyActivityConfig> HalloweenCandyActivityConfigs;
    std::vector<HalloweenCandyStageConfig> HalloweenCandyStateConfigs;
    std::vector<ActivityLevelProbability> HalloweenCandyLevelProbabilityConfigs;
    std::vector<ActivityNPCList> _npcNames;
    void Read(TableReader& file);
};

class HalloweenCandyActivityConfigManager : public Manager<HalloweenCandyActivityConfigManager>,
                                            public ServerTables<HalloweenCandyTables>,
                                            public ActivityConfigManagerInterface {
public:
    bool InitConfigs(const std::string& configJson) override { return ReplaceTables("HalloweenCandyActivityConfigManager", configJson); }

    const HalloweenCandyStageConfig* GetStageConfig(int stageIndex) const;   // counted from 1; null beyond the last
    int GetWaterLimit() const;                       // sum of all stages

    const std::vector<ActivityNPCList>& NPCNames() const override { return _npcNames; }
    ::CurrencyType CurrencyType() const override { return ::CurrencyType::HalloweenCandy; }
    const ActivityLevelProbability* GetActivityLevelProbabilityConfig(int levelId) const override;
};
