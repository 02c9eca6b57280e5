// The rows of a restaurant's own tables: its levels, guests, foods, kitchen and progress. Ids of foods, formulas, areas and
// upgrade items belong to one restaurant; a level's id is the restaurant's times 1000 plus the level's number.
#pragma once

#include "engine/data/Columns.h"

#include <optional>
#include <string>
#include <vector>

// ---- Levels and their guests

struct CopyConfig {                              // a level
    int LevelId = 0;
    std::string LvNum, MapId;                    // both as text
    std::string displayId;                       // the number that players see; follows from LevelId

    // What wins and what loses it.
    int LevelPassType = 0, LevelPassValue = 0;   // a goal's kind, and how much of it
    int LevelFailType = 0, FailValue = 0;        // a GameFailedTypeEnum, and how many of them end the level; 1 or more
    int TimeOut = 0;                             // seconds; 0 = as long as it takes
    int Hard = 0;                                // above 0 for a hard level

    // Who comes.
    int SimSlotCount = 0;                        // guests at the same time
    int ShuffleTimeline = 0;                     // 0 = in any order, each with his time
    int LoopFlag = 0;                            // above 0: they begin anew after the last one
    int OverlappedDefaultPatience = 0;           // seconds, where PatientTime is empty
    std::vector<int> PromptLocation;             // the guests at which the next two go on to their next entry
    std::vector<int> PatientTime;
    std::vector<float> CustomerGapTime;          // a factor on the time between guests

    int FoodBurnTime = 0;                        // seconds from done to burnt
    std::vector<int> SuggestedBoosts;            // boosts

    // What a win pays. A reward counts when its id is not 0 and its number is above 0.
    int UnlockFragment = 0;                      // keys
    int BonusDiamond = 0;
    int Reward1_ID = 0, Reward1_Num = 0, Reward2_ID = 0, Reward2_Num = 0, Reward3_ID = 0, Reward3_Num = 0;

    std::vector<int> AdsStartFailCount = {2};    // after how many failed tries a video may help
    std::vector<int> AdsTimeBonus, AdsCustomerBonus;   // what one could bring then; not used

    ColumnList Columns() const;
};

struct TimelineCustomerInfo {
    float Time = 0;                              // seconds after the guest before
    int CustomerType = 0;                        // below 1 counts as 1
    std::vector<int> Foods;                      // the order
    std::vector<int> NewFoods;                   // the one that is drawn in its place when the guest is queued
    ColumnList Columns() const;
};

// The guests of a level. Whoever changes them takes a copy.
struct TimelineConfig {
    int LevelId = 0;
    std::vector<TimelineCustomerInfo> Infos;     // in the order in which they arrive
    ColumnList Columns() const;
};

// ---- Foods

struct FoodConfig {
    int Id = 0;
    std::string Name, Description;               // text keys
    // What can be done with it, a letter each: b cooked, c put together with others, d burnt, e and g given to a guest,
    // f given to a guest and ordered, h the mystery food, i no food. Guests take it only when it is Servable.
    std::string Type;
    int Servable = 0;
    int UnlockLevel = 0;                         // the level id from which it can be had
    int FormulaId = 0;                           // above 0: its price follows from what it is made of
    std::optional<std::vector<int>> Ingredients; // the foods in it
    std::vector<int> Price;                      // by upgrade level
    std::string Audio;                           // not used
    std::string FoodHungPoint;                   // the node that shows it as a part of a dish
    std::string OrderPrefab, OrderHungPoint;     // its picture in an order, and the part's node there
    std::string MutexHungPoint;                  // a node that is shown only without it
    int FoodType = 0;                            // what guilds may count: 6 drinks, 7 snacks
    int GroupId = 0;                             // foods of a group take each other's place in orders; below 1 = none
    ColumnList Columns() const;
};

struct FormulaConfig {                           // a recipe
    int Id = 0, OutPut = 0;                      // the food that it makes ...
    std::vector<int> Ingredients;                // ... of these foods
    std::vector<int> Priority;                   // of each: it waits for all that have a higher one
    std::vector<int> PriceWeights;               // of each
    int AutoApply = 0;                           // not used
    ColumnList Columns() const;
};

// ---- The kitchen. Every HungNode is the name of a node of its template.

// A stove or a machine. Rows with the same AreaId are one stove that takes several foods.
struct CookRegionConfig {
    int Id = 0, AreaId = 0;
    std::string Name;
    int CompetitionGroupId = 0;                  // above 0: only one of its group works at a time ...
    std::vector<int> CompetitionLevel;           // ... of those at these upgrade levels
    int SupplyMaterial = 0;                      // the food that it takes
    int AutoStart = 0, AutoGatherCount = 0;      // 1 = by itself; how many it hands on when done
    std::vector<int> PhaseTime1;                 // seconds, by upgrade level
    int PhaseFormulaId1 = 0, PhaseFormulaId2 = 0;   // what is done, and what is burnt; below 1 = never
    int ProgressBarStyle = 0;                    // 1 = has one
    std::string AudioBegin, AudioWork, AudioEnd, AudioBurnt;
    int ActionInstantCook = 0;                   // 1 = shows the boost's effect
    std::string HungNode, FocusNode, AnimNode, BindScaleNode, DishNode;
    int AnimType = 0;
    std::vector<float> AnimSpeedRatio;           // by upgrade level
    bool IsDirectServeToCustomer = false, CanInstantCook = false;
    int TriggerCooker = 0;                       // the area that starts with it
    std::vector<int> FoodUnlock;                 // foods that change how it looks
    bool IsCombinedFoodCook = false;             // takes several foods

    // Of all its rows, in their order.
    std::vector<int> SupplyMaterialList, PhaseFormulaId1_List, PhaseFormulaId2_List;
    std::vector<int> IngredientsList;            // what the foods that it takes are made of

    ColumnList Columns() const;
};

struct FoodRegionConfig {                        // where a food lies ready
    int Id = 0, AreaId = 0, SupplyMaterial = 0;
    int Limit = 0, OriginalCount = 0;            // not used: what a machine makes or guests order runs out, all else never does
    std::string HungNode;
    ColumnList Columns() const;
};

struct PlateRegionConfig {                       // a plate, or one of the cook's hands
    int Id = 0, AreaId = 0;
    std::vector<int> SupplyMaterials;            // the foods that it takes
    std::string HungNode;
    int StaticSpritesBindFood = 0, StaticSpritesBindArea = 0;   // above 0: looks as that one's upgrade level
    bool IsTrayDishFromCooker = false, IsCombinedRawFood = false;
    ColumnList Columns() const;
};

// When an area can be used; one without a row always can.
struct UnlockRegionConfig {
    int Id = 0;                                  // the area
    int Level = 0, LevelId = 0;                  // least upgrade level, and least level reached
    std::optional<std::vector<int>> LevelRange;  // only in levels from the first to the second of these
    ColumnList Columns() const;
};

struct HandtrayWeightConfig {                    // how the cook chooses a hand
    std::string Name;                            // for what
    int BurnWeight = 0, RawWeight = 0, SubsetWeight = 0, PatienceWeight = 0, PriceWeight = 0;
    ColumnList Columns() const;
};

// A thing in the kitchen that comes and goes; all its conditions must hold.
struct DecorationConfig {
    int DecorationId = 0;
    int OpenType = 0, OpenValue = 0;             // 0 always, from a level 1 reached or 2 played, 3 before it; others never
    int UnlockBindType1 = 0, UnlockBindValue1 = 0;   // a food 1 unlocked or 2 not, an area 3 unlocked or 4 not
    int UnlockBindType2 = 0, UnlockBindValue2 = 0;
    int UltraBindType = 0;                       // the super cook is 1 there or 2 not
    int UpgradeBindType = 0, UpgradeBindValue = 0;   // looks as the upgrade level of a food 1 or an area 2
    std::string HungNode;                        // up to the first comma
    ColumnList Columns() const;
};

// ---- Progress

struct UpgradeConfig {                           // an upgrade item at one of its levels, which have no gaps
    int Id = 0, Level = 0;
    std::string Name, Image;
    int Type = 0;                                // 0 a food, 3 furniture, else a part of the kitchen
    std::vector<int> AreaIds, FoodIds;           // what it raises
    std::vector<int> FacilityIds, NewfacilityIds;   // furniture that it shows, and what is new at this level
    int UnlockLevelId = 0, UnlockDelay = 0;      // the level from which it is sold, and how many later; below 1 = as its food
    int Cash = 0, Diamond = 0;                   // price
    int GiftLevelId = 0;                         // from this level on it is given to who has not bought it; 0 = never
    int64_t DeliverTime = 0;                     // seconds
    int Reputation = 0;                          // with all levels before
    std::string Property1Description, Property1Icon, Property2Description, Property2Icon;
    int Property1Value = 0, Property2Value = 0;
    int RecommendLevel = 0, RecommendPriority = 0, ShowPriority = 0;
    std::string Notes;
    ColumnList Columns() const;
};

struct ReputationConfig {
    int Level = 0, Reputation = 0;               // what the level takes in all
    int IdleIncome = 0;                          // coins for each ...
    int64_t IdleTime = 0;                        // ... so many seconds
    int Reward1_ID = 0, Reward1_Value = 0, Reward2_ID = 0, Reward2_Value = 0, Reward3_ID = 0, Reward3_Value = 0;
    ColumnList Columns() const;
};

struct StageRewardConfig {                       // a reward along the way
    int Target = 0, Stage = 0;                   // the strip that it belongs to, and its place there
    int RewardBoxType = 0;
    int LevelId = 0;                             // the level that earns it
    int Reward1_ID = 0, Reward1_Number = 0, Reward2_ID = 0, Reward2_Number = 0, Reward3_ID = 0, Reward3_Number = 0;
    int ChangeReward1_ID = 0, ChangeReward1_Number = 0;   // in place of a dress that the player has already
    ColumnList Columns() const;
};
