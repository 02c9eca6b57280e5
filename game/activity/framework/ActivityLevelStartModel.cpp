/*
 * Fills what the start window of an event level shows, its kind of limit and its boosts, once from
 * the tables.
 */
#include "game/activity/framework/ActivityLevelStartModel.h"

#include "game/config/GameConfigManager.h"

ActivityLevelStartModel::ActivityLevelStartModel(const ActivityLevelModel& level) : TheLevelModel(level) {
    if (level.LevelCfg->Timeout > 0) TheGlobalLimitType = GlobalLimitType::TimeOut;
    const std::vector<BoostConfig>& rows = GameConfigManager::Instance().BoostConfigs;
    // An id without a row is left out, so fewer than four may be offered.
    for (int id : {1, 2, 3, 9})
        if (auto row = std::ranges::find(rows, static_cast<BoostTypeEnum>(id), &BoostConfig::BoostId); row != rows.end()) Boosts.emplace_back(*row);
}

void ActivityLevelStartModel::Refresh() {
    for (BoostModel& boost : Boosts) boost.Refresh(false);
}
