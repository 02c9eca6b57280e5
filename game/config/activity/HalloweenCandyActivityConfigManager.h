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

struct HalloweenCandyStageConfig {                   // a box; they are numbered in this order, from 1
    int Id = 0;
    int NeedCandy = 0;
    std::string Reward;
    int Water = 0;                                   // in the box, for the pumpkin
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
    int GetWaterLimit() const;                       // what the pumpkin needs: the water of all boxes

    const std::vector<ActivityNPCList>& NPCNames() const override { return _npcNames; }
    ::CurrencyType CurrencyType() const override { return ::CurrencyType::HalloweenCandy; }
    const ActivityLevelProbability* GetActivityLevelProbabilityConfig(int levelId) const override;
};
