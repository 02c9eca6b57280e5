// The rows of a restaurant's own tables: its levels, guests, foods, kitchen and progress. Ids of foods, formulas, areas and
// upgrade items belong to one restaurant; a level's id is the restaurant's times 1000 plus the level's number.
#pragma once

#include "engine/core/Columns.h"

#include <optional>
#include <string>
#include <vector>

// ---- Levels and their guests

struct CopyConfig {                              // a level
    int LevelId = 0;
    std::string LvNum, MapId;                    // both as text; LvNum is not used
    std::string displayId;                       // the number that players see; set from LevelId

    // How the level is won and lost.
    int LevelPassType = 0, LevelPassValue = 0;   // the kind of goal, and how much is needed
    int LevelFailType = 0;                       // a GameFailedTypeEnum; the first such mistake loses the level
    int FailValue = 0;                           // with E_VerySatisfied, the number of guests who must be very satisfied; else 1
    int TimeOut = 0;                             // seconds; 0 = no time limit
    int Hard = 0;                                // above 0 for a hard level

    // The guests.
    int SimSlotCount = 0;                        // guests at the same time
    int ShuffleTimeline = 0;                     // 0 = random order; guests keep their Time
    int LoopFlag = 0;                            // above 0: starts again after the last guest
    int OverlappedDefaultPatience = 0;           // patience in seconds if PatientTime is empty
    std::vector<int> PromptLocation;             // guests who begin wave 2, 3 ..., counted from 0
    std::vector<int> PatientTime;                // patience in seconds in wave 1, 2 ...
    std::vector<float> CustomerGapTime;          // a factor on the time between guests in wave 1, 2 ...

    int FoodBurnTime = 0;                        // seconds from done to burnt
    std::vector<int> SuggestedBoosts;

    // What a win pays. A reward counts if its id isn't 0 and its number is above 0.
    int UnlockFragment = 0;                      // keys
    int BonusDiamond = 0;
    int Reward1_ID = 0, Reward1_Num = 0, Reward2_ID = 0, Reward2_Num = 0, Reward3_ID = 0, Reward3_Num = 0;

    std::vector<int> AdsStartFailCount = {2};    // failed tries after which a video can help
    std::vector<int> AdsTimeBonus, AdsCustomerBonus;   // what that video gives; not used

    ColumnList Columns() const;
};

struct TimelineCustomerInfo {
    float Time = 0;                              // seconds after the previous guest
    int CustomerType = 0;                        // below 1 counts as 1
    std::vector<int> Foods;                      // the order
    std::vector<int> NewFoods;                   // what is really ordered; differs in retried levels
    ColumnList Columns() const;
};

// The guests of a level. Copy it before changing anything.
struct TimelineConfig {
    int LevelId = 0;
    std::vector<TimelineCustomerInfo> Infos;     // in the order in which they arrive
    ColumnList Columns() const;
};

// ---- Foods

struct FoodConfig {
    int Id = 0;
    std::string Name, Description;               // text keys; Description is not used
    // A letter each: b can be cooked, c combined with others, d is burnt, e and g can be served, f served and ordered, h is the
    // mystery food, i no food. Guests only take it if Servable is 1.
    std::string Type;
    int Servable = 0;
    int UnlockLevel = 0;                         // the level id that unlocks it
    int FormulaId = 0;                           // the recipe that combines and prices it; below 1 = none
    std::optional<std::vector<int>> Ingredients; // the foods in it
    std::vector<int> Price;                      // by upgrade level
    std::string Audio;                           // played when it lands in an empty hand or plate, or in its place
    std::string FoodHungPoint;                   // the nodes that show it as a part of a dish, separated by ","
    std::string OrderPrefab, OrderHungPoint;     // its picture in an order, and the part's nodes there
    std::string MutexHungPoint;                  // a node that is shown only without it
    int FoodType = 0;                            // 3 leaves its plate at a second chance; for guild tasks: 6 drinks, 7 snacks
    int GroupId = 0;                             // foods of one group can replace each other in orders; below 1 = no group
    ColumnList Columns() const;
};

struct FormulaConfig {                           // a recipe
    int Id = 0, OutPut = 0;                      // the food that it makes ...
    std::vector<int> Ingredients;                // ... of these foods
    std::vector<int> Priority;                   // of each: parts with a higher one go in first
    std::vector<int> PriceWeights;               // of each: a factor on its price
    int AutoApply = 0;                           // not used
    ColumnList Columns() const;
};

// ---- The kitchen. Every HungNode is the name of a node of its template.

enum class CookAnimType { Static, Bottle, Spoon, BottleAndCup = 4, Sandwich };   // how a figure shows a stove's work

// A stove or a machine. Rows with the same AreaId are one stove that takes several foods.
struct CookRegionConfig {
    int Id = 0, AreaId = 0;
    std::string Name;
    int CompetitionGroupId = 0;                  // above 0: only one stove of the group works at a time ...
    std::vector<int> CompetitionLevel;           // ... among those at these upgrade levels
    int SupplyMaterial = 0;                      // the food that it takes
    int AutoStart = 0, AutoGatherCount = 0;      // 1 = by itself; how many portions it delivers
    std::vector<int> PhaseTime1;                 // seconds, by upgrade level
    int PhaseFormulaId1 = 0, PhaseFormulaId2 = 0;   // formulas when done and when burnt; below 1 = none
    int ProgressBarStyle = 0;                    // 1 = shown
    std::string AudioBegin, AudioWork, AudioEnd, AudioBurnt;
    int ActionInstantCook = 0;                   // 1 = shows the boost's effect
    std::string HungNode, FocusNode, AnimNode, BindScaleNode, DishNode;
    CookAnimType AnimType{};
    std::vector<float> AnimSpeedRatio;           // by upgrade level
    bool IsDirectServeToCustomer = false, CanInstantCook = false;
    int TriggerCooker = 0;                       // taps on that area also count for this stove
    std::vector<int> FoodUnlock;                 // foods whose upgrades change its look
    bool IsCombinedFoodCook = false;             // takes several foods

    // From all rows of the area, in their order.
    std::vector<int> SupplyMaterialList, PhaseFormulaId1_List, PhaseFormulaId2_List;
    std::vector<int> IngredientsList;            // ingredients of the foods that it takes

    ColumnList Columns() const;
};

struct FoodRegionConfig {                        // where food can be taken
    int Id = 0, AreaId = 0, SupplyMaterial = 0;
    int Limit = 0, OriginalCount = 0;            // not used: only foods that guests order or a machine makes can run out
    std::string HungNode;
    ColumnList Columns() const;
};

struct PlateRegionConfig {                       // a plate, or one of the cook's hands
    int Id = 0, AreaId = 0;
    std::vector<int> SupplyMaterials;            // the foods that it takes
    std::string HungNode;
    int StaticSpritesBindFood = 0, StaticSpritesBindArea = 0;   // above 0: looks like that one's upgrade level
    bool IsTrayDishFromCooker = false, IsCombinedRawFood = false;
    ColumnList Columns() const;
};

// When an area can be used; one without a row always can.
struct UnlockRegionConfig {
    int Id = 0;                                  // the area
    int Level = 0, LevelId = 0;                  // least upgrade level, and least level won
    std::optional<std::vector<int>> LevelRange;  // only in levels from the first to the second of these
    ColumnList Columns() const;
};

struct HandtrayWeightConfig {                    // how the cook chooses a hand
    std::string Name;                            // what it is needed for
    int BurnWeight = 0, RawWeight = 0, SubsetWeight = 0, PatienceWeight = 0, PriceWeight = 0;
    ColumnList Columns() const;
};

// When a decoration is shown, and which upgrade it looks like.
enum class DecorationOpen { Always, OnceReached, FromLevel, BeforeLevel };
enum class DecorationUnlock { Any, FoodUnlocked, FoodLocked, AreaUnlocked, AreaLocked };
enum class DecorationBoost { Any, WithSuperCook, WithoutSuperCook };
enum class DecorationLook { Fixed, Food, Area };

// A thing in the kitchen that comes and goes; all its conditions must hold.
struct DecorationConfig {
    int DecorationId = 0;
    DecorationOpen OpenType{};
    int OpenValue = 0;                           // the level
    DecorationUnlock UnlockBindType1{}, UnlockBindType2{};
    int UnlockBindValue1 = 0, UnlockBindValue2 = 0;   // the food or the area
    DecorationBoost UltraBindType{};
    DecorationLook UpgradeBindType{};
    int UpgradeBindValue = 0;                    // the food or the area
    std::string HungNode;                        // counts up to the first comma
    ColumnList Columns() const;
};

// ---- Progress

enum class UpgradeType { Food, Cooker, Facility = 3 };   // Facility: furniture. Other numbers are also for parts of the kitchen.

struct UpgradeConfig {                           // one level of an upgrade item; levels have no gaps
    int Id = 0, Level = 0;
    std::string Name, Image;
    UpgradeType Type{};
    std::vector<int> AreaIds, FoodIds;           // what it upgrades
    std::vector<int> FacilityIds, NewfacilityIds;   // furniture shown until it is bought, and at this level
    int UnlockLevelId = 0, UnlockDelay = 0;      // sold from this level + UnlockDelay on; below 1 = its food's level
    int Cash = 0, Diamond = 0;                   // price
    int GiftLevelId = 0;                         // at this level players who haven't bought it get it free; 0 = never
    int64_t DeliverTime = 0;                     // seconds
    int Reputation = 0;                          // total, with earlier levels
    std::string Property1Description, Property1Icon, Property2Description, Property2Icon;
    int Property1Value = 0, Property2Value = 0;
    int RecommendLevel = 0, RecommendPriority = 0, ShowPriority = 0;   // the shop shows the highest ShowPriority first
    std::string Notes;                           // not used
    ColumnList Columns() const;
};

struct ReputationConfig {
    int Level = 0, Reputation = 0;               // total that the level needs
    int IdleIncome = 0;                          // coins ...
    int64_t IdleTime = 0;                        // ... every so many seconds
    int Reward1_ID = 0, Reward1_Value = 0, Reward2_ID = 0, Reward2_Value = 0, Reward3_ID = 0, Reward3_Value = 0;
    ColumnList Columns() const;
};

struct StageRewardConfig {                       // a box along the levels
    int Target = 0, Stage = 0;                   // the row that it belongs to, and its place there
    int RewardBoxType = 0;                       // 1 = a chest, else a present
    int LevelId = 0;                             // opens when this is the next level
    int Reward1_ID = 0, Reward1_Number = 0, Reward2_ID = 0, Reward2_Number = 0, Reward3_ID = 0, Reward3_Number = 0;
    int ChangeReward1_ID = 0, ChangeReward1_Number = 0;   // in place of a suit that the player owns
    ColumnList Columns() const;
};
