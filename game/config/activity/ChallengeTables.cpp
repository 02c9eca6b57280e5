#include "game/config/activity/ChallengeTables.h"

#include "game/config/TableReader.h"

void ChallengeLevels::ReadLevels(TableReader& file) {
    file.Table("timeline", TimelineConfigs);
    file.Table("activityupgrade", ActivityUpgradeConfigs);
}

const OrderedMap<std::string, int>* ChallengeLevels::GetUpgradeConfigByActivityLevelId(int activityLevelId) const {
    const auto* row = RowWithId(ActivityUpgradeConfigs, activityLevelId, [](const OrderedMap<std::string, int>& each) {
        const int* level = each.Find("activityLevelId");
        return level ? std::optional(*level) : std::nullopt;
    });
    return row ? row : RowAtPosition(ActivityUpgradeConfigs, activityLevelId);
}

const TimelineConfig* ChallengeLevels::GetTimeLineConfigByActivityLevelId(int activityLevelId) const {
    const TimelineConfig* row = RowWithId(TimelineConfigs, activityLevelId, [](const TimelineConfig& each) { return each.LevelId; });
    return row ? row : RowAtPosition(TimelineConfigs, activityLevelId);
}

int ChallengeLevels::GetUpgradeLevel(int upgradeId, int activityLevelId) const {
    const auto* steps = GetUpgradeConfigByActivityLevelId(activityLevelId);
    const int* step = steps ? steps->Find(std::to_string(upgradeId)) : nullptr;
    return step ? *step : 0;
}
