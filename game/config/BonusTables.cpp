#include "game/config/BonusTables.h"

#include "game/config/TableReader.h"

COLUMNS(TaskConfig, Id, Type, Category, Count, Name, Desc, Diamond, Point, Probability, Valid, Guide, TaskIcon, Coin, BpPoint, Image,
        Hint)
COLUMNS(FrenzyPointConfig, Id, RequirePoint, RewardType, RewardCount, Image)
COLUMNS(TaskBonusConfig, Id, BoostId, Average, Difference, Min, Max, Probability, Type, Image)
COLUMNS(AchievementConfig, Id, Type, Title, Desc, Arg1, DescType, DescArg1, DisplayNum, DiamondSteps, AchievementIcon, CoinSteps)
COLUMNS(DailyBonusConfig, Id, Type, Arg1, Reward, Image)
COLUMNS(HourlyBonusConfig, Id, CostDiamond, ProduceCount, RefreshInterval)
COLUMNS(ReturnBonusConfig, Id, MinDays, RewardType, RewardCount)
COLUMNS(FortuneWheelConfig, Id, IsJackpot, Reward1ID, Reward1Num, Reward2ID, Reward2Num, Reward3ID, Reward3Num, Reward4ID, Reward4Num,
        Reward5ID, Reward5Num, Weight)
COLUMNS(FortuneWheelWeightConfig, Id, GroupType, TimesToNextGroup, NextGroupID, IsNoLastRewardGroup, IsOpenMode, FortuneWheelWeight1,
        FortuneWheelWeight2, FortuneWheelWeight3, FortuneWheelWeight4, FortuneWheelWeight5, FortuneWheelWeight6, FortuneWheelWeight7,
        FortuneWheelWeight8, FortuneWheelWeight9, FortuneWheelWeight0)
COLUMNS(WinStreakNewConfig, Id, reward1WinNum, rewards1ID, rewards1Num, reward2WinNum, rewards2ID, rewards2Num, reward3WinNum,
        rewards3ID, rewards3Num, reward4WinNum, rewards4ID, rewards4Num, reward5WinNum, rewards5ID, rewards5Num, reward6WinNum,
        rewards6ID, rewards6Num)
COLUMNS(NotificationConfig, Id, Text, TimeInSecond, Type, TimeInDay)
COLUMNS(BonusLimitConfig, Id, Type, Limit, Life)

void FortuneWheelWeightConfig::SetWeight() {
    Weight = {FortuneWheelWeight1, FortuneWheelWeight2, FortuneWheelWeight3, FortuneWheelWeight4, FortuneWheelWeight5,
              FortuneWheelWeight6, FortuneWheelWeight7, FortuneWheelWeight8, FortuneWheelWeight9, FortuneWheelWeight0};
}

void WinStreakNewConfig::Init() {
    Items = {{reward1WinNum, rewards1ID, rewards1Num}, {reward2WinNum, rewards2ID, rewards2Num}, {reward3WinNum, rewards3ID, rewards3Num},
             {reward4WinNum, rewards4ID, rewards4Num}, {reward5WinNum, rewards5ID, rewards5Num}, {reward6WinNum, rewards6ID, rewards6Num}};
}

void BonusTables::Read(TableReader& file) {
    file.Table("task", TaskConfigs);
    file.Table("frenzypoint", FrenzyPointConfigs);
    file.Table("taskbonus", TaskBonusConfigs);
    file.Table("achievement", AchievementConfigs);
    for (const AchievementConfig& row : AchievementConfigs) {
        size_t steps = std::min({row.DescArg1.size(), row.DisplayNum.size(), row.DiamondSteps.size()});
        if (row.DescType < 0 || row.DescType == 2 || row.DescType > 3) file.Ignore(fmt::format("achievement: {} needs a DescType of 0, 1 or 3", row.Id));
        if (steps < static_cast<size_t>(std::max(row.DescType, 1)))
            file.Ignore(fmt::format("achievement: {} needs DescArg1, DisplayNum and DiamondSteps for each star", row.Id));
    }
    file.Table("dailybonus", DailyBonusConfigs);
    for (const DailyBonusConfig& row : DailyBonusConfigs)
        if (row.Type < BonusType::Diamond || row.Type > BonusType::InfinityEnergy)
            file.Ignore(fmt::format("dailybonus: {} has an unknown Type", row.Id));
    file.Table("hourlybonus", HourlyBonusConfigs);
    file.Table("returnbonus", ReturnBonusConfigs);
    file.Table("fortunewheel", FortuneWheelConfigs);
    for (const FortuneWheelConfig& row : FortuneWheelConfigs)
        if (!row.IsJackpot && std::max({row.Reward2ID, row.Reward3ID, row.Reward4ID, row.Reward5ID}) > 0)
            file.Ignore(fmt::format("fortunewheel: {} has several rewards, but only the jackpot pays more than the first", row.Id));
    file.Table("fortunewheelweight", FortuneWheelWeightConfigs);
    for (FortuneWheelWeightConfig& row : FortuneWheelWeightConfigs) row.SetWeight();
    file.Table("winningstreak", WinStreakNewConfigs);
    for (WinStreakNewConfig& row : WinStreakNewConfigs) {
        row.Init();
        for (const WinStreakNewConfig::Item& box : row.Items)
            if (box.RewardID.size() != box.RewardCount.size()) file.Ignore(fmt::format("winningstreak: {} needs an amount for each reward", row.Id));
    }
    std::vector<NotificationConfig> notifications;
    file.TableIfAny("pushnotification", notifications);
    file.Unique("pushnotification", notifications, &NotificationConfig::Id);
    for (NotificationConfig& row : notifications) NotificationConfigs[row.Id] = std::move(row);
    file.TableIfAny("bonuslimit", BonusLimitConfigs);
}
