// The tables of a contest in collecting, against players that the game makes up.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/activity/ServerTables.h"

#include <array>

struct CollectionRankActivityConfig {
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value
    int CollectionType = 0;                          // 1: smiles of guests who still have this share of their patience:
    std::string CollectionParam = "0.5";
    std::string QuestBox, QuestNum;                  // for each task its box, and the amount it needs, separated by "#"
    std::string QuestReward;                         // their rewards, separated by ";"
    std::string RankReward1, RankReward2, RankReward3, RankReward11;   // RankReward11 is for ranks 4 to 10
    std::string ActivityAssetName;                   // not used
    int PlayerMinLevel = 0;                          // not used
    ColumnList Columns() const;

    float CollectionSmileRatio = 0;                  // CollectionParam as a number
};

struct RobotConfig {                                 // a made-up name
    int Id = 0;
    std::string Firstname, Lastname;
    ColumnList Columns() const;
};

struct RobotBehaviorConfig {                         // how a group of them collects
    int Id = 0;
    int Number = 0;                                  // size of the group
    int Max = 0;                                     // the most that one of them collects in a day
    std::string Default;                             // the amount they start with; "10,20": from 10 to 20
    std::array<std::string, 24> Time;                // what they collect in each hour of the day; columns "Time0" to "Time23"
    ColumnList Columns() const;
};

struct CollectionRankTables {
    std::vector<CollectionRankActivityConfig> CollectionRankActivityConfigs;
    std::vector<RobotConfig> CollectionRankRobotConfigs;
    std::vector<RobotBehaviorConfig> CollectionRankRobotBehaviorConfigs;
    void Read(TableReader& file);
};

class CollectionRankActivityConfigManager : public Manager<CollectionRankActivityConfigManager>,
                                            public ServerTables<CollectionRankTables> {
public:
    bool InitConfigs(const std::string& configJson) { return ReplaceTables("CollectionRankActivityConfigManager", configJson); }

    const CollectionRankActivityConfig* GetCollectionRankConfig() const;   // null, and a logged error, if there is none
};
