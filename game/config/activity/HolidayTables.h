// The tables of activities in which guests leave something that buys the cards of an album: Christmas, Easter, Thanksgiving. Some
// have their own levels. RewardType goes with RewardCount, OpenType (conditions) with OpenTypeParam (their values).
#pragma once

#include "engine/core/Columns.h"

class TableReader;

// What the player collects.
enum class CurrencyType { None, HalloweenCandy, ThanksgivingLeaf, XmasSnow, XmasBell, FreeToken };

struct ActivityConfig {
    int Id = 0;                                      // the ActivityConfigId of other tables
    std::vector<int> OpenType, OpenTypeParam;
    float ExchangeRate = 0;                          // price of one missing piece, in diamonds
    std::string ActivityType;                        // "OPS_EVENT_TYPE_XMAS_SNOW"
    int FreeLeaf = 0, FreeSnow = 0, FreeBell = 0, FreeToken = 0;   // what a player starts with
    int StartDays = 0;                               // days after the activity's own start
    int PassShopId = 0;                              // the product that sells its golden coupon
    std::string Hat;                                 // suffix of the skins that its guests wear: "Harvest" for "geek_Harvest"
    std::string Music;                               // of its main window: "bgm_harvest"
    int Kitchen = 0;                                 // a feast's own kitchen: 98 for Map98Config
    ColumnList Columns() const;

    int DefaultCurrency(CurrencyType ct) const;      // how much of it a player starts with
};

struct ActivityCardConfig {                          // a card that can be bought
    int CardID = 0;                                  // a GalleryActivityCardConfig
    int RedeemPrice = 0;                             // below 0: not for sale
    std::string Desc;                                // not used
    int ShowOrder = 0;                               // below 0: not shown
    int ActivityConfigId = 0;
    std::vector<int> GoldenTicketRewardType, GoldenTicketRewardCount;   // what the coupon gives instead
    ColumnList Columns() const;
};

struct ActivityLevelProbability {                    // how many guests of a level leave something
    int Id = 0;
    std::vector<int> LevelRange;                     // first and last level; last = -1: no end
    float Probability = 0;
    std::vector<int> LeafExpectation, SnowExpectation, BellExpectation, SugarExpectation;   // the least and the most that a guest leaves
    float TimeCoefficient = 0;                       // seconds of a level with a time limit that count as one guest
    int ActivityConfigId = 0;
    ColumnList Columns() const;

    const std::vector<int>& Expectation(CurrencyType ct) const;   // empty if guests don't leave this
};

struct ActivityStage {                               // the reward for a number of cards
    int Id = 0, NeedCard = 0;
    std::vector<int> RewardType, RewardCount;
    int RewardCard = 0;                              // a further card; below 0: none
    std::string Desc;                                // not used
    int ActivityConfigId = 0;
    ColumnList Columns() const;
};

struct ActivityNPCList {                             // a figure that comes for it
    std::string NpcNameList;
    int ActivityConfigId = 0;
    ColumnList Columns() const;
};

struct ActivityMultiplierConfig {                    // multiplies what is collected
    int Id = 0;
    int OpenTime = 0;                                // after the activity's start, in days, for Easter in seconds; below 0: never
    int Multiplier = 0;
    std::string ActivityType;
    int ActivityConfigId = 0;
    ColumnList Columns() const;
};

struct HolidayTables {
    std::vector<ActivityConfig> ActivityConfigs;
    std::vector<ActivityCardConfig> Cards;
    std::vector<ActivityLevelProbability> LevelProbabilities;
    std::vector<ActivityStage> Stages;
    std::vector<ActivityNPCList> _npcNames;
    std::vector<ActivityMultiplierConfig> Multipliers;
    void Read(TableReader& file);

    const ActivityLevelProbability* GetActivityLevelProbabilityConfigById(int levelId) const;   // null if no range includes the level
};

// The first row whose levels include this one.
template <class Row>
const Row* RowOfLevel(const std::vector<Row>& rows, int levelId) {
    for (const Row& row : rows) {
        const std::vector<int>& range = row.LevelRange;
        if (range.size() >= 2 && range[0] <= levelId && (levelId <= range[1] || range[1] == -1)) return &row;
    }
    return nullptr;
}

// ---- Activities' own levels

struct ActivityLevelConfig {                         // only the bells' rows replace values of the level's own row
    int ActivityLevelId = 0;
    int ZqLevelId = 0;                               // the level that is played; for the bells it is UnlockStatusLevelId
    std::string MapId;                               // not used
    int OverlappedDefaultPatience = 0;
    int LevelFailType = 0, LevelPassType = 0, LevelPassValue = 0, Timeout = 0;
    int ShuffleTimeline = 0;
    std::vector<int> OverlappedRangePatience;        // not used
    int UnlockStatusLevelId = 0;
    ColumnList Columns() const;
};

struct ActivityMilestoneConfig {
    int Id = 0;
    std::string MilestoneReward;                     // "101,5#201,100"
    int RewardBox = 0;                               // picture number
    ColumnList Columns() const;
};

struct Easter2020LevelPassBonusConfig {              // an extra reward for winning levels
    int Id = 0;
    int UnlockActivityLevelId = 0;                   // how many levels must be won for it
    int RewardTokenCount = 0;
    std::vector<int> RewardType, RewardCount;
    int RewardCard = 0;
    std::string RewardToken;                         // not used
    ColumnList Columns() const;
};
