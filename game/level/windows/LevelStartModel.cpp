#include "game/level/windows/LevelStartModel.h"

#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/world/LevelModel.h"

std::vector<TargetModel> TargetModel::Of(const CopyConfig& level) {
    const GameConfigManager& tables = GameConfigManager::Instance();
    std::vector<TargetModel> targets;
    if (const GoaldataConfig* goal = tables.GetGoaldataConfig(0, level.LevelPassType)) targets.push_back({goal, level.LevelPassValue});
    const GoaldataConfig* limit = level.LevelFailType == 0 ? nullptr : tables.GetGoaldataConfig(1, level.LevelFailType);
    if (limit) targets.push_back({limit, level.FailValue});
    return targets;
}

std::vector<BoostModel> LevelStartModel::Offers() {
    const std::vector<BoostConfig>& rows = GameConfigManager::Instance().BoostConfigs;
    std::vector<BoostModel> offers;
    for (int id : {1, 3, 5}) {
        auto row = std::ranges::find(rows, id, &BoostConfig::Id);
        if (row != rows.end()) offers.emplace_back(*row);
    }
    return offers;
}

LevelStartModel::LevelStartModel(std::shared_ptr<LevelModel> level) : TheLevelModel(std::move(level)), Boosts(Offers()) {
    const CopyConfig* rules = TheLevelModel->StaticData();
    if (!rules) return;
    LevelIdx = rules->LevelId;
    ThePassType = static_cast<GamePassTypeEnum>(rules->LevelPassType);
    LevelPassValue = rules->LevelPassValue;
    TheFailedType = static_cast<GameFailedTypeEnum>(rules->LevelFailType);
    TheGlobalLimitType = rules->TimeOut > 0 ? GlobalLimitType::TimeOut : GlobalLimitType::PeopleNum;
    Targets = TargetModel::Of(*rules);
}

void LevelStartModel::Refresh() {
    for (BoostModel& boost : Boosts) boost.Refresh(false);
}
