// The restaurants, and what is the same in all their levels.
#pragma once

#include "game/config/ItemTables.h"

struct MapConfig {                                   // a restaurant
    int Id = 0, WorldId = 0;
    int LevelCount = 0;                              // also how many keys it gives, all of which open the next one
    // Levels that were designed. Beyond them the n-th one plays FixedLevel + (n - 1) % 10 * 5 + 1 to 5, drawn anew each time.
    int FixedLevel = 0;
    std::string MapName;                             // text key
    std::string MapICON;                             // in "UICommon/UICommon"
    std::string LevelPrefab;                         // its levels on the world map, below "UI/"
    bool OpenOrClosed = false;                       // true: open
    int RandomLevel = 0, StoryCount = 0, LevelBegin = 0, LevelEnd = 0;   // not used
    std::string NextMapIcon, NextMapInfo;            // not used
    ColumnList Columns() const;
};

struct RoundConfig {                                 // levels of one restaurant that bring pieces of keys together
    int Id = 0, MapId = 0, WorldId = 0;
    std::string LevelRegion;                         // "[1001,1010]", both included
    int UnlockFragmentCount = 0;
    ColumnList Columns() const;
};

struct BoostConfig {
    int Id = 0;                                      // its place in the table, from 1
    BoostTypeEnum BoostId{};
    std::string Name, Desc;                          // text keys
    std::string Image, AtlasName;
    int Duration = 0;                                // seconds
    int UnlockLevel = 0;
    int CostDiamond = 0, BuyCount = 0;               // so many diamonds for so many
    int CanBuy = 0, InitAmount = 0;
    bool IsFreeInTutorial = false;                   // the first one costs nothing
    std::vector<int> DiamondPackRecommend;           // two products for who has too few diamonds
    std::string DescCn;                              // not used
    ColumnList Columns() const;
};

enum class CustomerTypeEnum { E_Normal = 1, E_Tangled, E_Forgetful, E_Happy, E_Angry, E_Casual };

struct CustomerTypeConfig {
    CustomerTypeEnum CustomerId{};
    // Guests are in stage 4 while more than the third share of their patience is left, down to stage 1 below the first.
    std::vector<float> PatientSteps;
    std::vector<float> DecPatienceSpeed;             // how fast it goes in the stages 4, 2 and 1; in stage 3 that is 1
    float CustomerWalkSpeed = 0;
    int ServingPatience = 0;                         // what each served dish gives back
    std::string BindCustomerName;                    // the one figure that is like this
    ColumnList Columns() const;
};

struct ComboConfig {                                 // a step of a combo
    int Id = 0;
    int Time = 0;                                    // seconds to reach the next one
    bool Display = false;                            // whether it is shown over the guest
    std::string Audio;
    int ComboCount = 0;                              // not used
    ColumnList Columns() const;
};

struct GoaldataConfig {
    int Id = 0;
    int GoalType = 0;                                // 0 what wins a level, 1 what loses it
    int GoalID = 0;                                  // the kind of either
    std::string Image;
    std::string Description, DescriptionShort;       // text keys
    ColumnList Columns() const;
};

struct NPCAttrConfig {                               // one of the people in a dining hall
    int worldId = 0, mapId = 0;
    std::string NPCName;
    int asDiners = 0;                                // 1: is never drawn as a guest
    float NPCZoom = 0;
    std::string NPCTalk;                             // lines with "&" between them
    ColumnList Columns() const;

    std::vector<std::string> talks;                  // the same one by one
};

struct ProtagonistTalkConfig {                       // what the cook says
    int TalkId = 0;
    int TalkType = 0;                                // 0: at any time, else only after another line
    std::string TalkTxt;                             // text key
    std::vector<int> TalkInMapId;                    // restaurants where it is not said by itself
    int NextTalkId = 0;                              // 0 for none
    ColumnList Columns() const;
};

// ---- Not used

struct RecommendedLevelConfig {
    int Id = 0, FromLevel = 0, ToLevel = 0;
    ColumnList Columns() const;
};

struct NewWorldBonusConfig {
    int MapId = 0, WorldId = 0;
    std::vector<int> BonusType, BonusAmount;
    ColumnList Columns() const;
};

struct CustomerQueryResult {
    float foodId = 0, requireCount = 0, minPatience = 0;
};
