// The guides in levels: when each one begins, and what its steps do. Also the hints for a player who hesitates.
#pragma once

#include "engine/core/Columns.h"

class TableReader;
enum class GGEventTypeEnum;
enum class GuideArrowType;

struct NumbersInText {                               // "5,7", or a single number
    std::vector<int> values;
    bool Contains(int value) const { return std::find(values.begin(), values.end(), value) != values.end(); }
    bool Allows(int value) const { return values.empty() || Contains(value); }
};

template <>
struct ColumnValue<NumbersInText> {
    static bool Read(NumbersInText& out, Json value, ReadContext& context);
    static void Write(const NumbersInText& member, std::string& out);
};

enum class GGStepActionTypeEnum {
    None,
    PauseGame = 8, ResumeGame, PauseArea, ResumeArea, PauseAllArea, ResumeAllArea,
    PauseCustomerQueue = 20, ResumeCustomerQueue, PauseCustomer, ResumeCustomer, SetCustomerPatience, ShowSmallCakeButton,
    ShowBigCakeButton, SetCustomerCount, RecoverWastedFood,
    FixCustomerPositionIndex = 30,
    ForceProduceCustomer = 33, ForceProduceFood, CookAreaInstantWork, PauseCombo, ResumeCombo, SetCookTime,
};

enum class GGHoleBindTypeEnum {                      // what a guide's step points at
    None, FixedArea, DropArea, BurntArea, CustomerPatience, CustomerLike, SmallFood, BigFood, Customer, GameIcon, GameTimeIcon,
    GameCombo, CustomerOrder, Table, TipPos, HelperPos, HappyCandyPos, MysticalFood, SkatesTS, GameCustomerLeftIcon, HandPlatePos,
};

struct GGGroup {                                     // a guide
    int Id = 0;                                      // the save lists finished guides by this id
    std::string Desc;                                // a note for authors
    GGEventTypeEnum TriggerType{};                   // starts the guide
    NumbersInText TriggerValue1;                     // the event's parameters; none = any, but LevelStart needs one
    NumbersInText TriggerValue2;                     // if a level starts it: 0 = that level, 1 = later ones, below 0 = earlier ones
    int FailedType = 0, PassType = 0;                // only in levels with these types; 0 = any
    std::vector<int> AreaList, FoodList;             // during the guide an area only makes and serves the food at the same index
    bool IsNeedResetTime = false;                    // the level's clock stops during the guide and restarts afterwards
    int StoryId = 0, MapID = 0, Level = 0;           // not used
    std::vector<int> BlackAreaList;                  // not used
    ColumnList Columns() const;
};

struct GGStep {
    int GroupId = 0, StepId = 0;                     // steps run in the order of StepId
    std::string Desc;                                // a note for authors

    GGStepActionTypeEnum ActionType{};               // what happens when the step begins
    NumbersInText ActionParm1;                       // on which area, seat, foods, ...
    std::optional<float> ActionParm2;                // seconds

    GGEventTypeEnum FinishType{};                    // ends the step
    NumbersInText FinishParm1;                       // the event's parameters; none = any
    float DelayEndTime = 0;                          // seconds after which it ends anyway; 0 = never
    float FixedDuration = 0;                         // seconds at the start in which taps don't end it

    bool FreeClick = false;                          // the player can use the kitchen; not together with HasMask
    bool AllowDoubleClick = false;                   // not used
    bool HasMask = false, IsTransparentMask = false;
    float MaskDelayTime = 0;
    GGHoleBindTypeEnum HoleBindType{};
    int HoleBindValue = 0;                           // which area, table or hand
    float HoleRadius = 0;                            // canvas units
    float HoleGradient = 0;                          // not used
    std::optional<std::vector<int>> HoleMarginPos;   // x and y offset from that; the position itself if HoleBindType is None
    bool HasArrow = false;
    GuideArrowType ArrowType{};

    std::string DialogKey;                           // text key; empty: no dialog
    std::vector<int> DialogPos;                      // x and y on the canvas
    int DialogType = 0;
    bool DialogButton = false, DialogContinue = false;
    ColumnList Columns() const;
};

struct GameSoftGuideConfig {                         // a hint for when a guest wants NeedFoodId and CheckFoodId is there
    int Id = 0;
    int NeedFoodId = 0, CheckFoodId = 0;
    std::vector<int> CheckArea;                      // where CheckFoodId may be: kitchen areas and the chef's hands
    std::vector<int> PointArea;                      // where the hint points for each CheckArea; 1 = the guest's order
    ColumnList Columns() const;
};

struct GameSoftGuideOffsetConfig {
    int AreaId = 0;
    std::vector<int> PointOffset;                    // x and y on the canvas
    ColumnList Columns() const;
};

struct GameGuideTables {
    std::vector<GGGroup> GuideGroups;
    std::vector<GGStep> GuideSteps;
    std::vector<GameSoftGuideConfig> SoftGuides;
    std::vector<GameSoftGuideOffsetConfig> SoftGuideOffsets;
    void Read(TableReader& file);
};
