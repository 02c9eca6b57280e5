// The tables of activities in which guests leave something that buys the cards of an album: Christmas, Easter, Thanksgiving; and
// of the levels that some of them have. Lists of rewards and of how many belong together, as do conditions and their values.
#pragma once

#include "engine/data/Columns.h"

class TableReader;

// What is collected.
enum class CurrencyType { None, HalloweenCandy, ThanksgivingLeaf, XmasSnow, XmasBell, FreeToken };

struct ActivityConfig {
    int Id = 0;                                      // the others' ActivityConfigId
    std::vector<int> OpenType, OpenTypeParam;
    float ExchangeRate = 0;                          // diamonds for one that is missing
    std::string ActivityType;                        // "OPS_EVENT_TYPE_XMAS_SNOW"
    int FreeLeaf = 0, FreeSnow = 0, FreeBell = 0, FreeToken = 0;   // what a player begins with
    int StartDays = 0;                               // after the activity's own start
    int PassShopId = 0;                              // the product that is its golden coupon
    std::string Hat;                                 // its guests wear the figures' skins that end in it: "Harvest" is "geek_Harvest"
    std::string Music;                               // of its main window: "bgm_harvest"
    int Kitchen = 0;                                 // of a feast that has its own: 98 is Map98Config
    ColumnList Columns() const;

    int DefaultCurrency(CurrencyType ct) const;      // how many of it a player begins with
};

struct ActivityCardConfig {                          // a card that can be bought
    int CardID = 0;                                  // a GalleryActivityCardConfig
    int RedeemPrice = 0;
    std::string Desc;
    int ShowOrder = 0;
    int ActivityConfigId = 0;
    std::vector<int> GoldenTicketRewardType, GoldenTicketRewardCount;   // what the coupon brings in its place
    ColumnList Columns() const;
};

struct ActivityLevelProbability {                    // how many guests of ordinary levels leave something
    int Id = 0;
    std::vector<int> LevelRange;                     // both included; a second one of -1 is without end
    float Probability = 0;
    std::vector<int> LeafExpectation, SnowExpectation, BellExpectation, SugarExpectation;   // each leaves from so many to so many
    float TimeCoefficient = 0;                       // seconds of a level with a time limit that count as one guest
    int ActivityConfigId = 0;
    ColumnList Columns() const;

    const std::vector<int>& Expectation(CurrencyType ct) const;   // empty when guests don't leave it
};

struct ActivityStage {                               // what so many cards bring
    int Id = 0, NeedCard = 0;
    std::vector<int> RewardType, RewardCount;
    int RewardCard = 0;                              // another card; below 0 for none
    std::string Desc;
    int ActivityConfigId = 0;
    ColumnList Columns() const;
};

struct ActivityNPCList {                             // a figure that comes for it
    std::string NpcNameList;
    int ActivityConfigId = 0;
    ColumnList Columns() const;
};

struct ActivityMultiplierConfig {                    // when everything counts more
    int Id = 0;
    int OpenTime = 0;                                // after its start: days for snow, seconds for Easter's tokens; below 0: never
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

    const ActivityLevelProbability* GetActivityLevelProbabilityConfigById(int levelId) const;   // null when it is in no range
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

// ---- Levels of their own

struct ActivityLevelConfig {                         // takes the place of what the level's own row says
    int ActivityLevelId = 0;
    int ZqLevelId = 0;                               // the level that is played
    std::string MapId;
    int OverlappedDefaultPatience = 0;
    int LevelFailType = 0, LevelPassType = 0, LevelPassValue = 0, Timeout = 0;
    int ShuffleTimeline = 0;
    std::vector<int> OverlappedRangePatience;        // not used
    int UnlockStatusLevelId = 0;                     // not used
    ColumnList Columns() const;
};

struct ActivityMilestoneConfig {
    int Id = 0;
    std::string MilestoneReward;                     // "101,5#201,100"
    int RewardBox = 0;                               // its picture
    ColumnList Columns() const;
};

struct Easter2020LevelPassBonusConfig {              // what a level brings besides
    int Id = 0;
    int UnlockActivityLevelId = 0;                   // the level
    int RewardTokenCount = 0;
    std::vector<int> RewardType, RewardCount;
    int RewardCard = 0;
    std::string RewardToken;                         // not used
    ColumnList Columns() const;
};
