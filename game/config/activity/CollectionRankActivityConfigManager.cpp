#include "game/config/activity/CollectionRankActivityConfigManager.h"

#include "engine/core/Log.h"
#include "game/config/TableChecks.h"
#include "game/core/TextUtils.h"

COLUMNS(CollectionRankActivityConfig, OpenType, OpenTypeParam, CollectionType, CollectionParam, QuestBox, QuestNum, QuestReward,
        RankReward1, RankReward2, RankReward3, RankReward11, ActivityAssetName, PlayerMinLevel)
COLUMNS(RobotConfig, Id, Firstname, Lastname)

ColumnList RobotBehaviorConfig::Columns() const {
    return std::apply(
        [this](const auto&... hours) {
            return ListOf(this,
                          "Id, Number, Max, Default, Time0, Time1, Time2, Time3, Time4, Time5, Time6, Time7, Time8, Time9, Time10, Time11, "
                          "Time12, Time13, Time14, Time15, Time16, Time17, Time18, Time19, Time20, Time21, Time22, Time23",
                          Id, Number, Max, Default, hours...);
        },
        Time);
}

void CollectionRankTables::Read(TableReader& file) {
    file.Table("activityconfig", CollectionRankActivityConfigs);
    CheckConditions(file, "activityconfig", CollectionRankActivityConfigs);
    for (CollectionRankActivityConfig& row : CollectionRankActivityConfigs) {
        std::optional<float> ratio = ParseNumber<float>(row.CollectionParam);
        if (!ratio) file.Fail(fmt::format("CollectionParam \"{}\" is not a number", row.CollectionParam));
        row.CollectionSmileRatio = ratio.value_or(0);
    }
    file.Table("robot", CollectionRankRobotConfigs);
    file.Table("robotbehavior", CollectionRankRobotBehaviorConfigs);
}

const CollectionRankActivityConfig* CollectionRankActivityConfigManager::GetCollectionRankConfig() const {
    if (!CollectionRankActivityConfigs.empty()) return &CollectionRankActivityConfigs.front();
    Log::Error("CollectionRankActivityConfigs do not have config !");
    return nullptr;
}
