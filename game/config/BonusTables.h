// What brings players back: tasks, achievements, bonuses, the fortune wheel, the winning streak and notifications.
#pragma once

#include "game/config/ItemTables.h"

struct TaskConfig {                                  // a daily task
    int Id = 0;
    std::string Type;                                // what is counted: "serve", "coin", ...
    int Category = 0;                                // no task is drawn while another of its category is offered
    int Count = 0;
    std::string Name, Desc;                          // text keys
    int Diamond = 0, Point = 0;                      // the reward
    int Probability = 0;                             // weight
    int Valid = 0;                                   // 1: can be drawn
    int Guide = 0;                                   // above 0: offered before the randomly drawn tasks, in this order
    std::string TaskIcon;                            // sprite in "UICommon"
    int Coin = 0, BpPoint = 0;                       // not used
    std::string Image, Hint;                         // not used
    ColumnList Columns() const;
};

struct FrenzyPointConfig {                           // a reward for points from daily tasks
    int Id = 0, RequirePoint = 0;
    std::string RewardType, RewardCount;             // reward ids, and how many of each, separated by ";"
    std::string Image;                               // of the chest
    ColumnList Columns() const;
};

struct TaskBonusConfig {                             // a bonus for all tasks of a day; only game/spare/TaskBonus.h uses it
    int Id = 0;
    BoostTypeEnum BoostId{};
    int Average = 0, Difference = 0;                 // normally distributed amount; Min if outside Min to Max
    int Min = 0, Max = 0;
    int Probability = 0;                             // weight
    std::string Type, Image;                         // not used
    ColumnList Columns() const;
};

enum class EAchievementType {
    USE_ITEM, MORE_CUSTOMER, ADD_TIME, MAP_CLEARED, COMBO, SERVE_CUSTOMER, DAILY_TASK_COMPLETED, PLAY_FOR_N_DAYS, DISH_SENT,
    LIKE_RECEIVED, NOT_ANGRY_FOR_N_LEVELS, PLAY_FOR_N_TOTAL_DAYS, UPGRADE_VOZIVER_WARE, COMPLETE_ALL_UPGRADE,
    CONTINUOUS_LEVEL_NO_MISS_CUSTOMER, EARN_TIPS = 16, RECEIVED_GUILD_MEMBER_HELP, COST_COIN_ON_UPGRADE = 19, HELP_GUILD_MEMBER,
    RECEIVED_RED_HEART, CONTINUOUS_PASS_LEVEL, VAVOREV_BAD_FOOD = 24, CONTINUOUS_LEVEL_NO_BAD_FOOD, THROW_AWAY_FOOD_ON_ONE_LEVEL = 28,
    CONTINUOUS_FAILURE_ON_ONE_LEVEL, BURN_FOOD_ON_ONE_LEVEL, MISS_CUSTOMER, RECEIVED_SMILE = 33,
};

struct AchievementConfig {
    int Id = 0;
    EAchievementType Type{};
    std::string Title, Desc;                         // text keys
    std::string Arg1;                                // what is counted: a combo, an item, or dishes or upgrades separated by ","
    int DescType = 0;                                // number of stars
    std::vector<int> DescArg1, DisplayNum;           // for each star: what it needs, and what is shown
    std::vector<int> DiamondSteps;                   // diamonds for each star
    std::string AchievementIcon;                     // sprite in "UICommon"
    std::vector<int> CoinSteps;                      // not used
    ColumnList Columns() const;
};

enum class BonusType { Diamond = 1, Boost, InfinityEnergy };

struct DailyBonusConfig {                            // one of seven days, in their order
    int Id = 0;
    BonusType Type{};
    BoostTypeEnum Arg1{};
    int Reward = 0;                                  // amount, or seconds
    std::string Image;
    ColumnList Columns() const;
};

struct HourlyBonusConfig {                           // a level of the bonus
    int Id = 0;
    int CostDiamond = 0;                             // price of this level
    int ProduceCount = 0, RefreshInterval = 0;       // how many treats it brings, and after how many hours again
    ColumnList Columns() const;
};

struct ReturnBonusConfig {
    int Id = 0, MinDays = 0;                         // days of absence
    std::string RewardType, RewardCount;             // reward ids, and how many of each, separated by ","
    ColumnList Columns() const;
};

struct FortuneWheelConfig {                          // a slot
    int Id = 0;                                      // the slots' order on the wheel
    bool IsJackpot = false;
    int Reward1ID = 0, Reward1Num = 0, Reward2ID = 0, Reward2Num = 0, Reward3ID = 0, Reward3Num = 0, Reward4ID = 0, Reward4Num = 0,
        Reward5ID = 0, Reward5Num = 0;
    int Weight = 0;                                  // not used
    ColumnList Columns() const;
};

struct FortuneWheelWeightConfig {                    // the slots' probabilities for some spins of a day
    int Id = 0;
    int GroupType = 0;                               // 1: first on a player's first day, 2: first on other days
    int TimesToNextGroup = 0, NextGroupID = 0;       // spins until the next group; 0: never
    bool IsNoLastRewardGroup = false;                // the same slot may win twice in a row
    bool IsOpenMode = false;                         // GlobalConfig's limits for the jackpot apply
    int FortuneWheelWeight1 = 0, FortuneWheelWeight2 = 0, FortuneWheelWeight3 = 0, FortuneWheelWeight4 = 0, FortuneWheelWeight5 = 0,
        FortuneWheelWeight6 = 0, FortuneWheelWeight7 = 0, FortuneWheelWeight8 = 0, FortuneWheelWeight9 = 0;
    int FortuneWheelWeight0 = 0;                     // weight of the tenth slot
    ColumnList Columns() const;

    std::vector<int> Weight;                         // all ten weights, in the order of the slots
    void SetWeight();
};

struct WinStreakNewConfig {
    struct Item {
        int WinCount = 0;
        std::vector<int> RewardID, RewardCount;
    };

    int Id = 0;
    int reward1WinNum = 0, reward2WinNum = 0, reward3WinNum = 0, reward4WinNum = 0, reward5WinNum = 0, reward6WinNum = 0;
    std::vector<int> rewards1ID, rewards2ID, rewards3ID, rewards4ID, rewards5ID, rewards6ID;
    std::vector<int> rewards1Num, rewards2Num, rewards3Num, rewards4Num, rewards5Num, rewards6Num;
    ColumnList Columns() const;

    std::vector<Item> Items;                         // the columns above as six steps
    void Init();
};

struct NotificationConfig {                          // shown while the game is closed
    int Id = 0;                                      // 5: shown when the energy is full
    std::string Text;                                // text key
    int TimeInSecond = 0;                            // after the player has left
    std::string Type;                                // not used
    int TimeInDay = 0;                               // not used
    ColumnList Columns() const;
};

struct BonusLimitConfig {                            // not used
    int Id = 0;
    std::string Type;
    int Limit = 0, Life = 0;
    ColumnList Columns() const;
};

struct BonusTables {
    std::vector<TaskConfig> TaskConfigs;
    std::vector<FrenzyPointConfig> FrenzyPointConfigs;
    std::vector<TaskBonusConfig> TaskBonusConfigs;
    std::vector<AchievementConfig> AchievementConfigs;
    std::vector<DailyBonusConfig> DailyBonusConfigs;
    std::vector<HourlyBonusConfig> HourlyBonusConfigs;
    std::vector<ReturnBonusConfig> ReturnBonusConfigs;
    std::vector<FortuneWheelConfig> FortuneWheelConfigs;
    std::vector<FortuneWheelWeightConfig> FortuneWheelWeightConfigs;
    std::vector<WinStreakNewConfig> WinStreakNewConfigs;
    OrderedMap<int, NotificationConfig> NotificationConfigs;
    std::vector<BonusLimitConfig> BonusLimitConfigs;
    void Read(TableReader& file);
};
