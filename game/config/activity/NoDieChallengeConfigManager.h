// The tables of Mount Sundae: levels that are won one after the other, with a cup at the end of each block of them.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/activity/ChallengeTables.h"
#include "game/config/activity/ServerTables.h"

struct NoDieChallengeConfig {
    std::vector<int> OpenType, OpenTypeParam;        // conditions, each with its value
    int PlayerMinLevel = 0;                          // the level that the player must have won
    int CheckPointStep = 0;                          // number of levels in a block
    int LevelAmount = 0;                             // number of levels
    // The mountain has its own energy.
    int EnergyRefillTime = 0, EnergyRefillAmount = 0, MaxUserEnergy = 0;
    int EnergyGemPrice = 0;                          // price of a refill
    bool ResetLevelProgressDaily = false, ResetLevelProgressWhenFail = false;   // not used
    ColumnList Columns() const;
};

struct NoDieChallengeLevelConfig {                   // replaces values of the level's own row
    int ActivityLevelId = 0;
    int UnlockStatusLevelId = 0;                     // the level that is played
    std::string MapId;                               // not used
    int OverlappedDefaultPatience = 0;
    int LevelFailType = 0, LevelPassType = 0, LevelPassValue = 0, Timeout = 0;
    std::vector<int> OverlappedRangePatience;        // not used
    ColumnList Columns() const;
};

struct NoDieChallengeMilestoneConfig {               // the cup at the end of a block
    int Id = 0;
    std::string MilestoneReward;                     // "101,5#201,100"
    int RewardBox = 0;                               // picture number
    ColumnList Columns() const;
};

struct NoDieChallengeTables : ChallengeLevels {
    std::vector<NoDieChallengeConfig> ChallengeActivityConfigs;
    std::vector<NoDieChallengeLevelConfig> ChallengeLevelConfigs;
    std::vector<NoDieChallengeMilestoneConfig> NoDieChallengeMilestones;
    void Read(TableReader& file);
};

class NoDieChallengeConfigManager : public Manager<NoDieChallengeConfigManager>, public ServerTables<NoDieChallengeTables> {
public:
    bool InitConfigs(const std::string& configJson) { return ReplaceTables("NoDieChallengeConfigManager", configJson); }

    // Null if there is none.
    const NoDieChallengeMilestoneConfig* GetMilestoneConfigByMilestoneId(int milestoneId) const;
    const NoDieChallengeMilestoneConfig* GetMilestoneConfigByLevelId(int levelId) const;   // the cup at the end of the level's block
};
