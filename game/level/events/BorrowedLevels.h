// Levels that an event plays in the kitchens of ordinary restaurants. `row` is the event's own row for the level: UnlockStatusLevelId says
// which level it borrows, and the other columns replace that level's values. Seats, waves and how soon food burns stay.
//
//     int GetLevelId(int number) const override { return Row(number) ? Row(number)->UnlockStatusLevelId : 0; }
//     std::shared_ptr<const CopyConfig> GetLevelConfig(int, int number, const MapConfigSet& kitchen) const override {
//         return BorrowLevel(*Row(number), kitchen);
//     }
//     std::shared_ptr<const TimelineConfig> GetTimelineConfig(int number) const override { return GuestsOf(tables, number); }
//     int GetUpgradeLevel(int upgradeId, int number) const override { return tables.GetUpgradeLevel(upgradeId, number); }
#pragma once

#include "game/config/MapConfigSet.h"
#include "game/config/activity/ChallengeTables.h"

#include <memory>

// None when the kitchen has no such level.
template <class Row>
std::shared_ptr<const CopyConfig> BorrowLevel(const Row& row, const MapConfigSet& kitchen) {
    const CopyConfig* lent = kitchen.GetCopyConfig(row.UnlockStatusLevelId);
    if (!lent) return {};
    auto level = std::make_shared<CopyConfig>(*lent);
    level->LevelPassType = row.LevelPassType;
    if constexpr (requires { row.LevelPassValue; }) level->LevelPassValue = row.LevelPassValue;
    level->LevelFailType = row.LevelFailType;
    level->TimeOut = row.Timeout;
    level->OverlappedDefaultPatience = row.OverlappedDefaultPatience;
    if constexpr (requires { row.ShuffleTimeline; }) level->ShuffleTimeline = row.ShuffleTimeline;
    return level;
}

// A copy, since the event's tables may be replaced while the level runs.
inline std::shared_ptr<const TimelineConfig> GuestsOf(const ChallengeLevels& tables, int activityLevelId) {
    const TimelineConfig* guests = tables.GetTimeLineConfigByActivityLevelId(activityLevelId);
    return guests ? std::make_shared<const TimelineConfig>(*guests) : nullptr;
}
