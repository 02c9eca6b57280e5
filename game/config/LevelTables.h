// The restaurants, and what is the same in all their levels.
#pragma once

#include "game/config/ItemTables.h"
#include "game/config/RoundRegion.h"

struct MapConfig {                                   // a restaurant
    int Id = 0, WorldId = 0;
    int LevelCount = 0;                              // how many keys its levels give, and how many the next one costs
    // Designed levels. Any later level n plays one of FixedLevel + (n - 1) % 10 * 5 + 1 to 5, at random each time.
    int FixedLevel = 0;
    std::string MapName;                             // text key
    std::string MapICON;                             // in "UICommon/UICommon"
    std::string LevelPrefab;                         // its levels on the world map, below "UI/"
    bool OpenOrClosed = false;                       // true: open
    int RandomLevel = 0, StoryCount = 0, LevelBegin = 0, LevelEnd = 0;   // not used
    std::string NextMapIcon;                         // not used
    std::string NextMapInfo;                         // text key: how the restaurant's story ends, after its last designed level
    ColumnList Columns() const;
};

struct RoundConfig {                                 // levels of one restaurant that are unlocked together
    int Id = 0, MapId = 0, WorldId = 0;
    std::string LevelRegion;                         // "[1001,1010]", both included
    int UnlockFragmentCount = 0;                     // keys that unlock the next round
    ColumnList Columns() const;
};

struct BoostConfig {
    int Id = 0;                                      // its position in the table, from 1
    BoostTypeEnum BoostId{};
    std::string Name, Desc;                          // text keys
    std::string Image, AtlasName;
    int Duration = 0;                                // seconds
    int UnlockLevel = 0;
    int CostDiamond = 0, BuyCount = 0;               // price of BuyCount boosts
    int CanBuy = 0, InitAmount = 0;
    bool IsFreeInTutorial = false;                   // the first purchase costs nothing
    std::vector<int> DiamondPackRecommend;           // two products for players who lack diamonds
    std::string DescCn;                              // not used
    ColumnList Columns() const;
};

enum class CustomerTypeEnum { E_Normal = 1, E_Tangled, E_Forgetful, E_Happy, E_Angry, E_Casual };

struct CustomerTypeConfig {
    CustomerTypeEnum CustomerId{};
    // Shares of the patience: guests are in stage 4 while more than the third is left, down to stage 1 below the first.
    std::vector<float> PatientSteps;
    std::vector<float> DecPatienceSpeed;             // how fast it runs out in stages 4, 2 and 1; in stage 3 it is 1
    float CustomerWalkSpeed = 0;
    int ServingPatience = 0;                         // seconds given back by each served dish
    std::string BindCustomerName;                    // the only figure of this type
    ColumnList Columns() const;
};

struct ComboConfig {                                 // a step of a combo
    int Id = 0;
    int Time = 0;                                    // seconds within which it must follow the step before
    bool Display = false;                            // whether it is shown over the guest
    std::string Audio;
    int ComboCount = 0;                              // not used
    ColumnList Columns() const;
};

enum class GoalKind { Win, Lose };

struct GoaldataConfig {
    int Id = 0;
    GoalKind GoalType{};
    int GoalID = 0;                                  // the LevelPassType or LevelFailType
    std::string Image;
    std::string Description, DescriptionShort;       // text keys
    ColumnList Columns() const;
};

struct NPCAttrConfig {                               // one of the people in a dining hall
    int worldId = 0, mapId = 0;
    std::string NPCName;
    int asDiners = 0;                                // 1: never chosen at random as a guest
    float NPCZoom = 0;
    std::string NPCTalk;                             // lines separated by "&"
    ColumnList Columns() const;

    std::vector<std::string> talks;                  // NPCTalk, line by line
};

struct ProtagonistTalkConfig {                       // what the cook says
    int TalkId = 0;
    int TalkType = 0;                                // 0: at any time; otherwise only after another line
    std::string TalkTxt;                             // text key
    std::vector<int> TalkInMapId;                    // restaurants where it is only said after another line
    int NextTalkId = 0;                              // 0 for none
    ColumnList Columns() const;
};

struct RecommendedLevelConfig {                      // not used
    int Id = 0, FromLevel = 0, ToLevel = 0;
    ColumnList Columns() const;
};

struct NewWorldBonusConfig {                         // not used
    int MapId = 0, WorldId = 0;
    std::vector<int> BonusType, BonusAmount;
    ColumnList Columns() const;
};

struct CustomerQueryResult {                         // not used
    float foodId = 0, requireCount = 0, minPatience = 0;
};

struct LevelTables {
    std::vector<MapConfig> MapConfigs;
    std::vector<RoundConfig> RoundConfigs;           // sorted by Id
    RoundRegion RoundRegions;
    std::vector<BoostConfig> BoostConfigs;
    std::vector<CustomerTypeConfig> CustomerTypeConfigs;
    std::vector<ComboConfig> ComboConfigs;
    std::vector<GoaldataConfig> GoaldataConfigs;
    std::vector<NPCAttrConfig> npcAttrCfgs;
    std::vector<ProtagonistTalkConfig> MasterRoleTalkConfigs;
    std::vector<RecommendedLevelConfig> RecommendedLevelConfigs;
    void Read(TableReader& file);
};
