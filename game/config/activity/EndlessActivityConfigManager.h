// The tables of the tournament that is played in one endless level.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/activity/ChallengeTables.h"
#include "game/config/activity/ServerTables.h"

struct EndlessActivityConfig {
    int PlayerMinLevel = 0;                          // the level that the player must have won
    int FreetimeMax = 0, ResetCD = 0;                // number of free tries, and the minutes until the next one
    int BuyDiamond = 0;                              // price of another try, in diamonds
    // The day's best score opens three boxes. Rewards of boxes and ranks are like "101,5#201,100".
    int DailyReward1Score = 0, DailyReward2Score = 0, DailyReward3Score = 0;
    std::string DailyReward1, DailyReward2, DailyReward3;
    std::string RankReward1, RankReward2, RankReward3, RankReward4, RankReward5, RankReward6, RankReward7, RankReward8, RankReward9,
        RankReward10, RankReward11;                  // RankReward11 is for ranks 11 to 100
    float FloatA = 0, FloatB = 0;                    // a score beats 100 sqrt(a score + b) % of all players
    std::string ActivityAssetName;                   // not used
    bool ResetLevelProgressDaily = false;            // not used
    ColumnList Columns() const;

    static constexpr int MaxRewardRankNum = 100;
    std::string GetRankReward(int rankNum) const;              // empty beyond that rank
    std::string GetDailyReward(int boxLevelNum) const;         // for box 1, 2 or 3; otherwise empty
    int GetDailyRewardScore(int dayNum) const;                 // `dayNum`: the box
};

struct EndlessLevelConfig {                          // replaces values of the level's own row
    int ActivityLevelId = 0;
    int UnlockStatusLevelId = 0;                     // the level that is played
    std::string MapId;                               // not used
    int LevelFailType = 0, LevelPassType = 0, Timeout = 0;
    int ShuffleTimeline = 0;
    int OverlappedDefaultPatience = 0;               // used if PatientTime is empty
    std::vector<int> PromptLocation;                 // guests who begin wave 2, 3 ..., counted from 0
    std::vector<int> PatientTime;                    // patience in seconds in wave 1, 2 ...
    std::vector<float> CustomerGapTime;              // a factor on the time between guests in wave 1, 2 ...
    std::vector<int> OverlappedRangePatience;        // not used
    ColumnList Columns() const;
};

struct EndlessTables : ChallengeLevels {
    std::vector<EndlessActivityConfig> EndlessActivityConfigs;
    std::vector<EndlessLevelConfig> EndlessLevelConfigs;
    void Read(TableReader& file);
};

class EndlessActivityConfigManager : public Manager<EndlessActivityConfigManager>, public ServerTables<EndlessTables> {
public:
    bool InitConfigs(const std::string& configJson) { return ReplaceTables("EndlessActivityConfigManager", configJson); }

    // The only row; null if there is none.
    const EndlessActivityConfig* GetEndlessConfig() const { return RowAtPosition(EndlessActivityConfigs, 1); }
    const EndlessLevelConfig* GetEndlessLevelConfig() const { return RowAtPosition(EndlessLevelConfigs, 1); }
};
