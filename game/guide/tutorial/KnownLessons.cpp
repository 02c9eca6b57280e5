/*
 * Fills the two lists of finished guides in the save from the levels that are already open, each
 * guide having the level that brings it.
 */
#include "game/guide/tutorial/KnownLessons.h"

#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/save/StorageCook.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"

using enum GuideStepEnum;

void KnownLessons::MarkFinished() {
    StorageCook& save = PlayerSave();
    bool taught = !save.GuiderStepArray.Empty() || !save.GameGuideData.Empty();   // outside levels, or inside
    // One entry in either list ends the call here, so this has to run before the first finished
    // guide is added.
    if (taught || ClientMgr::Instance().MaxLevel() <= 0) return;

    // With the level that brings each guide.
    static constexpr std::pair<int, GuideStepEnum> steps[] = {
        {1001, E_Select_Appearance}, {1001, E_Select_Color}, {1001, E_BeginLv}, {1001, E_Target1},
        {1004, E_Target2}, {1005, E_Target4}, {1007, E_Target5}, {1008, E_DoubleProfit}, {1010, E_Target6}, {1010, E_Target7},
        {1010, E_TargetAll}, {1010, E_ReviveWithChance}, {1010, E_ReviveChanceFree}, {1010, E_ReviveWithTime}, {1010, E_ReviveWithTimeFree},
        {1010, E_Reputation}, {1013, E_Decorate_Flow}, {1019, E_Open_Dress}, {1026, E_Target3}, {2001, E_UnlockFirstMap}};
    // If the levels up to 1005 count but 1007 doesn't, this adds six steps, from
    // E_Select_Appearance to E_Target4, and the loop below sets all four groups.
    for (auto [level, step] : steps)
        if (CommonUtils::IsOpenAfter(level)) save.GuiderStepArray.Add(static_cast<int>(step));

    static constexpr std::pair<int, const char*> groups[] = {{1001, "1"}, {1002, "2"}, {1003, "7"}, {1005, "9"}};   // inside levels
    for (auto [level, group] : groups)
        if (CommonUtils::IsOpenAfter(level)) save.GameGuideData.Set(group, true);
}
