// The tables of the race for who collects most, against players that the game makes up.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/activity/SentTables.h"

#include <array>

struct CollectionRankActivityConfig {
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value
    int CollectionType = 0;                          // 1: smiles, of guests who have at least so much of their patience left:
    std::string CollectionParam = "0.5";
    std::string QuestBox, QuestNum;                  // of each task its box and how many it takes, with "#" between them
    std::string QuestReward;                         // the same with ";"
    std::string RankReward1, RankReward2, RankReward3, RankReward11;   // the last one from rank 4 to 10
    std::string ActivityAssetName;                   // not used
    int PlayerMinLevel = 0;                          // not used
    ColumnList Columns() const;

    float CollectionSmileRatio = 0;                  // CollectionParam as a number
};

struct RobotConfig {                                 // a name
    int Id = 0;
    std::string Firstname, Lastname;
    ColumnList Columns() const;
};

struct RobotBehaviorConfig {                         // how some of them play
    int Id = 0;
    int Number = 0;                                  // how many of them
    int Max = 0;                                     // what one collects in a day at most
    std::string Default;                             // what they begin with: "10,20" is from 10 to 20
    std::array<std::string, 24> Time;                // and what they get in each hour of the day; in the text "Time0" to "Time23"
    ColumnList Columns() const;
};

struct CollectionRankTables {
    std::vector<CollectionRankActivityConfig> CollectionRankActivityConfigs;
    std::vector<RobotConfig> CollectionRankRobotConfigs;
    std::vector<RobotBehaviorConfig> CollectionRankRobotBehaviorConfigs;
    void Read(TableReader& file);
};

class CollectionRankActivityConfigManager : public Manager<CollectionRankActivityConfigManager>,
                                            public SentTables<CollectionRankTables> {
public:
    bool InitConfigs(const std::string& configJson) { return Take("CollectionRankActivityConfigManager", configJson); }

    const CollectionRankActivityConfig* GetCollectionRankConfig() const;   // null, with a log line, when there is none
};
