// The tables of the activities in which leaves are collected. Their own rows say what is sold and won, those that all such
// activities have say who comes.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/activity/ActivityConfigManagerInterface.h"
#include "game/config/activity/SentTables.h"

struct ThanksgivingActivityConfig {
    int Id = 0;
    std::vector<int> OpenType, OpenTypeParam;
    float ExchangeRate = 0;                          // diamonds for a leaf that is missing
    int FreeLeaf = 0;                                // what a player begins with
    std::string ActivityType;                        // not used
    ColumnList Columns() const;
};

struct ThanksgivingActivityCardConfig {
    int CardID = 0;                                  // a GalleryActivityCardConfig
    int RedeemPrice = 0;                             // leaves; below 0: it is not sold
    int ShowOrder = 0;
    std::string Desc;                                // not used
    ColumnList Columns() const;
};

struct ThanksgivingActivityLevelProbability {
    int Id = 0;
    std::vector<int> LevelRange, LeafExpectation;
    float Probability = 0, TimeCoefficient = 0;
    ColumnList Columns() const;
};

struct ThanksgivingActivityStage {                   // the last row is the last stage
    int Id = 0, NeedCard = 0;
    std::vector<int> RewardType, RewardCount;
    int RewardCard = 0;                              // below 0 for none
    std::string Desc;                                // not used
    ColumnList Columns() const;
};

struct ThanksgivingActivityNPCList {                 // not used: the common rows are
    std::string NpcNameList;
    ColumnList Columns() const;
};

struct ThanksgivingTables {
    std::vector<ThanksgivingActivityConfig> ActivityConfigs;
    std::vector<ThanksgivingActivityCardConfig> Cards;
    std::vector<ThanksgivingActivityLevelProbability> LevelProbabilities;
    std::vector<ThanksgivingActivityStage> Stages;
    HolidayTables Common;
    void Read(TableReader& file);
};

class ThanksgivingActivityConfigManager : public Manager<ThanksgivingActivityConfigManager>,
                                          public SentTables<ThanksgivingTables>,
                                          public ActivityConfigManagerInterface {
public:
    bool InitConfigs(const std::string& configJson) override { return Take("ThanksgivingActivityConfigManager", configJson); }

    const ThanksgivingActivityConfig* GetActivityConfig() const;   // null when there is none
    const ThanksgivingActivityLevelProbability* GetActivityLevelProbabilityConfig(int levelId) const;

    const std::vector<ActivityNPCList>& NPCNames() const override { return Common._npcNames; }
    ::CurrencyType CurrencyType() const override { return ::CurrencyType::ThanksgivingLeaf; }
    const ActivityLevelProbability* GetActivityLevelProbabilityConfig(const LevelCollection& lc) const override;
};
