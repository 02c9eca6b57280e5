#include "game/config/activity/HalloweenCandyActivityConfigManager.h"

#include "game/config/TableChecks.h"

COLUMNS(HalloweenCandyActivityConfig, Id, OpenType, OpenTypeParam, FinalReward, Hat, Music)
COLUMNS(HalloweenCandyStageConfig, Id, NeedCandy, Reward, Water)

void HalloweenCandyTables::Read(TableReader& file) {
    file.Table("activityconfig", HalloweenCandyActivityConfigs);
    CheckConditions(file, "activityconfig", HalloweenCandyActivityConfigs);
    file.Table("stage", HalloweenCandyStateConfigs);
    file.Table("levelprobability", HalloweenCandyLevelProbabilityConfigs);
    file.TableIfAny("npclist", _npcNames);
}

const HalloweenCandyStageConfig* HalloweenCandyActivityConfigManager::GetStageConfig(int stageIndex) const {
    if (stageIndex < 1 || stageIndex > std::ssize(HalloweenCandyStateConfigs)) return nullptr;
    return &HalloweenCandyStateConfigs[static_cast<size_t>(stageIndex - 1)];
}

int HalloweenCandyActivityConfigManager::GetWaterLimit() const {
    int limit = 0;
    for (const HalloweenCandyStageConfig& stage : HalloweenCandyStateConfigs) limit += stage.Water;
    return limit;
}

const ActivityLevelProbability* HalloweenCandyActivityConfigManager::GetActivityLevelProbabilityConfig(int levelId) const {
    return RowOfLevel(HalloweenCandyLevelProbabilityConfigs, levelId);
}
