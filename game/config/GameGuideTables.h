// The guides in levels: which there are, when they begin, and what each of their steps does. And where a hint points when the player
// hesitates.
#pragma once

#include "engine/data/Columns.h"

class TableReader;
enum class GGEventTypeEnum;
enum class GuideArrowType;

struct NumbersInText {                               // "5,7", or a single number
    std::vector<int> values;
    bool Contains(int value) const { return std::find(values.begin(), values.end(), value) != values.end(); }
    bool AnyOr(int value) const { return values.empty() || Contains(value); }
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

enum class GGHoleBindTypeEnum {                      // what a step points at
    None, FixedArea, DropArea, BurntArea, CustomerPatience, CustomerLike, SmallFood, BigFood, Customer, GameIcon, GameTimeIcon,
    GameCombo, CustomerOrder, Table, TipPos, HelperPos, HappyCandyPos, MysticalFood, SkatesTS, GameCustomerLeftIcon, HandPlatePos,
};

struct GGGroup {                                     // a guide
    int Id = 0;                                      // the save keeps those that are done by it
    std::string Desc;                                // for whoever writes them
    GGEventTypeEnum TriggerType{};                   // begins it
    NumbersInText TriggerValue1;                     // with this parameter; none = any
    NumbersInText TriggerValue2;                     // for a level: 0 = that one, 1 = those after it, below 0 those before it
    int FailedType = 0, PassType = 0;                // only in levels with this limit, this goal; 0 = any
    std::vector<int> AreaList, FoodList;             // at this area meanwhile only the food at the same place of the other list
    bool IsNeedResetTime = false;                    // the level's time stands still, and begins anew afterwards
    int StoryId = 0, MapID = 0, Level = 0;           // not used
    std::vector<int> BlackAreaList;                  // not used
    ColumnList Columns() const;
};

struct GGStep {
    int GroupId = 0, StepId = 0;                     // in the order of their ids
    std::string Desc;                                // for whoever writes them

    GGStepActionTypeEnum ActionType{};               // what happens when it begins
    NumbersInText ActionParm1;                       // with which area, seat, foods, ...
    std::optional<float> ActionParm2;                // seconds

    GGEventTypeEnum FinishType{};                    // what ends it
    NumbersInText FinishParm1;                       // with one of these parameters; none = any
    float DelayEndTime = 0;                          // seconds after which it ends in any case; 0 = never
    float FixedDuration = 0;                         // seconds in which taps do not count yet

    bool FreeClick = false;                          // the kitchen can be used; not together with HasMask
    bool AllowDoubleClick = false;                   // not used
    bool HasMask = false, IsTransparentMask = false;
    float MaskDelayTime = 0;
    GGHoleBindTypeEnum HoleBindType{};
    int HoleBindValue = 0;                           // which area, table or hand
    float HoleRadius = 0;                            // canvas units
    float HoleGradient = 0;                          // not used
    std::optional<std::vector<int>> HoleMarginPos;   // x and y beside that; the place itself when it points at nothing
    bool HasArrow = false;
    GuideArrowType ArrowType{};

    std::string DialogKey;                           // text key; empty: nothing is said
    std::vector<int> DialogPos;                      // x and y on the canvas
    int DialogType = 0;
    bool DialogButton = false, DialogContinue = false;
    ColumnList Columns() const;
};

struct GameSoftGuideConfig {                         // a hint: a guest wants NeedFoodId, and CheckFoodId is there
    int Id = 0;
    int NeedFoodId = 0, CheckFoodId = 0;
    std::vector<int> CheckArea;                      // where it may lie, kitchen areas and the chef's hands
    std::vector<int> PointArea;                      // what is pointed at when it lies there; 1 = the guest's order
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
