#include "game/config/BonusTables.h"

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
