#include "game/config/activity/EndlessActivityConfigManager.h"

#include "game/activity/challenge/endless/EndlessActivityModel.h"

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
    if (rankNum > EndlessActivityModel::MaxRewardRankNum) return "";
    return rankNum >= 1 && rankNum <= 10 ? *ranks[rankNum - 1] : RankReward11;
}

std::string EndlessActivityConfig::GetDailyReward(int boxLevelNum) const {
    return boxLevelNum == 1 ? DailyReward1 : boxLevelNum == 2 ? DailyReward2 : boxLevelNum == 3 ? DailyReward3 : "";
}

int EndlessActivityConfig::GetDailyRewardScore(int dayNum) const {
    return dayNum == 1 ? DailyReward1Score : dayNum == 2 ? DailyReward2Score : dayNum == 3 ? DailyReward3Score : 0;
}
