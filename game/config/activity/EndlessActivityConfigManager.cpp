#include "game/config/activity/EndlessActivityConfigManager.h"

COLUMNS(EndlessActivityConfig, PlayerMinLevel, FreetimeMax, ResetCD, BuyDiamond, DailyReward1Score, DailyReward2Score, DailyReward3Score,
        DailyReward1, DailyReward2, DailyReward3, RankReward1, RankReward2, RankReward3, RankReward4, RankReward5, RankReward6,
        RankReward7, RankReward8, RankReward9, RankReward10, RankReward11, FloatA, FloatB, ActivityAssetName, ResetLevelProgressDaily)
COLUMNS(EndlessLevelConfig, ActivityLevelId, UnlockStatusLevelId, MapId, LevelFailType, LevelPassType, Timeout, ShuffleTimeline,
        OverlappedDefaultPatience, PromptLocation, PatientTime, CustomerGapTime, OverlappedRangePatience)

void EndlessTables::Read(TableReader& file) {
    file.Table("activityconfig", EndlessActivityConfigs);
    file.Table("level", EndlessLevelConfigs);
    ReadLevels(file);
    for (const EndlessActivityConfig& row : EndlessActivityConfigs)
        if (std::min({row.FreetimeMax, row.ResetCD, row.BuyDiamond}) < 1) file.Fail("FreetimeMax, ResetCD and BuyDiamond must be above 0");
}

std::string EndlessActivityConfig::GetRankReward(int rankNum) const {
    const std::string* ranks[] = {&RankReward1, &RankReward2, &RankReward3, &RankReward4, &RankReward5,
                                  &RankReward6, &RankReward7, &RankReward8, &RankReward9, &RankReward10};
    if (rankNum > MaxRewardRankNum) return "";
    return rankNum >= 1 && rankNum <= 10 ? *ranks[rankNum - 1] : RankReward11;
}

std::string EndlessActivityConfig::GetDailyReward(int boxLevelNum) const {
    switch (boxLevelNum) {
        case 1: return DailyReward1;
        case 2: return DailyReward2;
        case 3: return DailyReward3;
        default: return {};
    }
}

int EndlessActivityConfig::GetDailyRewardScore(int dayNum) const {
    switch (dayNum) {
        case 1: return DailyReward1Score;
        case 2: return DailyReward2Score;
        case 3: return DailyReward3Score;
        default: return 0;
    }
}
