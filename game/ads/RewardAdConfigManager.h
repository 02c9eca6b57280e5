// The tables of adverts: where videos are offered, what they bring, and what is asked for another chance.
#pragma once

#include "game/config/ConfigManager.h"

struct RewardAdGroup {                                       // players who have the same placements
    int Id = 0;
    int UserGroup = 0;                                       // AdLogicModel::Change
    ColumnList Columns() const;
};

struct AdRewardConfig {                                      // a place that offers a video
    int Id = 0;
    int PlaceId = 0;                                         // RewardedVideoPositionEnum
    std::string Desc;                                        // not used
    int UserGroup = 0;                                       // the group's Id
    int ShowInterval = 0;                                    // seconds until the next one
    int LimitPerDay = 0;
    std::vector<int> Bonus;                                  // the first one is what the video brings
    std::vector<int> BonusWeight;                            // not used
    std::vector<int> LimitPerDayCoEffect;                    // places that share the day's limit
    ColumnList Columns() const;
};

struct BonusConfig {
    int Id = 0;
    std::string Type;                                        // "coin" or "gem"
    int Min = 0, Max = 0;                                    // a random amount, at least Min and below Max
    std::string Image;                                       // not used
    int Average = 0, Difference = 0, LimitId = 0;            // not used
    ColumnList Columns() const;
};

// What one kind of buyer is offered after losing a level. Each method goes with the value at the same index.
struct UserClassConfig {
    int ClassId = 0;
    int UserType = 0;                                        // StoreUIModel::GetClientType
    std::vector<int> BuyChanceMethod, BuyChanceValue;        // another chance
    std::vector<int> BuyTimeMethod, BuyTimeValue;            // more time and guests
    int PreLevelAd = 0;                                      // losses before help is offered
    ColumnList Columns() const;
};

struct AdConfig {
    int ADSettingLevel = 0, ADRewardLevel = 0;               // levels after which adverts between screens, and videos, are shown
    int ADMinInterval = 0;                                   // seconds until the next advert between screens, except on return to the game
    int ADSettingMaxCount = 0, ShowAds = 0, ShowReward = 0;  // not used
    ColumnList Columns() const;
};

struct AdTaskConfig {                                        // the ladder of videos: an entry for each step
    int Id = 0;
    int UserClass = 0;                                       // StoreUIModel::GetClientType
    bool AnimActive = false;                                 // not used
    std::vector<int> IsSpecialReward, WaitTime, RewardIDS, RewardNums;
    ColumnList Columns() const;
};

struct AdSettingConfig {                                     // an advert between two screens; not used
    int Id = 0, PlaceId = 0;
    std::string Desc;
    int ShowInterval = 0, ShowAfterNewBee = 0;
    ColumnList Columns() const;
};

struct RewardAdTables {
    std::vector<RewardAdGroup> CommonList;
    std::vector<AdRewardConfig> ConfigRewardAdList;
    std::vector<BonusConfig> BonusList;
    std::vector<UserClassConfig> UserClassConfigs;           // by ClassId
    std::vector<::AdConfig> AdConfig;                        // the first row counts
    std::vector<AdTaskConfig> AdTasks;                       // one for each UserClass
    std::vector<AdSettingConfig> AdSettingConfigs;
    void Read(TableReader& file);
};

class RewardAdConfigManager : public Manager<RewardAdConfigManager>, public CurrentTables<RewardAdTables> {
public:
    // Loads the tables that came with the game, replaced by those in `text`, which the server has sent. Returns false if `text` cannot be
    // used: then nothing changes.
    bool InitConfig(const std::string& text = {});

    const UserClassConfig* GetUserClassConfig(int userType);          // the first row if none fits; null without tables
    const UserClassConfig* GetNextUserClassConfigByid(int classId);   // the same one if it is the last

private:
    std::optional<std::string> current;                      // the text that the tables were read from
};
