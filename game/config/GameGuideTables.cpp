#include "game/config/GameGuideTables.h"

#include "engine/core/Log.h"
#include "game/config/GGEventTypeEnum.h"
#include "game/config/TableChecks.h"
#include "game/core/TextUtils.h"

#include <fmt/ranges.h>

COLUMNS(GGGroup, Id, Desc, TriggerType, TriggerValue1, TriggerValue2, FailedType, PassType, AreaList, FoodList, IsNeedResetTime, StoryId,
        MapID, Level, BlackAreaList)
COLUMNS(GGStep, GroupId, StepId, Desc, ActionType, ActionParm1, ActionParm2, FinishType, FinishParm1, DelayEndTime, FixedDuration, FreeClick,
        AllowDoubleClick, HasMask, IsTransparentMask, MaskDelayTime, HoleBindType, HoleBindValue, HoleRadius, HoleGradient, HoleMarginPos,
        HasArrow, ArrowType, DialogKey, DialogPos, DialogType, DialogButton, DialogContinue)
COLUMNS(GameSoftGuideConfig, Id, NeedFoodId, CheckFoodId, CheckArea, PointArea)
COLUMNS(GameSoftGuideOffsetConfig, AreaId, PointOffset)

bool ColumnValue<NumbersInText>::Read(NumbersInText& out, Json value, ReadContext& context) {
    std::vector<int> read;
    if (!value.IsText()) {
        if (!ColumnValue<int>::Read(read.emplace_back(), value, context)) return false;
    } else if (!value.Text().empty()) {
        for (std::string_view part : Split(value.Text(), ',')) {
            std::optional<int> number = ParseNumber<int>(part);
            if (!number) return context.Fail("is not a list of numbers");
            read.push_back(*number);
        }
    }
    out.values = std::move(read);
    return true;
}

void ColumnValue<NumbersInText>::Write(const NumbersInText& member, std::string& out) {
    AppendJson(out, fmt::format("{}", fmt::join(member.values, ",")));
}

// What would trap the player in the step, count taps twice, or leave out values that the game reads. Null if it is fine.
static const char* WhatIsWrong(const GGStep& step) {
    using enum GGEventTypeEnum;
    if (step.FinishType == TouchSmallFoodButton) return "ends with a button that does not exist";
    if (step.FinishType == None && step.DelayEndTime <= 0) return "never ends, as it has neither a FinishType nor a DelayEndTime";
    if (step.HasMask && step.FreeClick) return "has both HasMask and FreeClick, so the kitchen would get each tap twice";
    if (!step.DialogKey.empty() && step.DialogPos.size() < 2) return "has a DialogKey, but no x and y in DialogPos";
    if (step.HoleMarginPos && step.HoleMarginPos->size() < 2) return "has no x and y in HoleMarginPos";
    return nullptr;
}

// One faulty step leaves out the whole guide.
void GameGuideTables::Read(TableReader& file) {
    file.Table("group", GuideGroups);
    file.Table("step", GuideSteps);
    file.TableIfAny("softguide", SoftGuides);
    file.TableIfAny("softguideoffset", SoftGuideOffsets);
    file.Unique("group", GuideGroups, &GGGroup::Id);
    for (const GGStep& step : GuideSteps) {
        const char* fault = WhatIsWrong(step);
        if (!fault) continue;
        Log::Error("guide {} is left out: its step {} {}", step.GroupId, step.StepId, fault);
        std::erase_if(GuideGroups, [&step](const GGGroup& group) { return group.Id == step.GroupId; });
    }
    std::ranges::stable_sort(GuideSteps, {}, &GGStep::StepId);
    CheckPairs(file, "softguide", SoftGuides, &GameSoftGuideConfig::CheckArea, &GameSoftGuideConfig::PointArea);
    for (const GameSoftGuideOffsetConfig& row : SoftGuideOffsets)
        if (row.PointOffset.size() != 2) file.Ignore(fmt::format("softguideoffset: area {} needs x and y in PointOffset", row.AreaId));
    std::erase_if(SoftGuides, [](const GameSoftGuideConfig& hint) { return hint.PointArea.size() < hint.CheckArea.size(); });
    std::erase_if(SoftGuideOffsets, [](const GameSoftGuideOffsetConfig& row) { return row.PointOffset.size() < 2; });
}
