#include "game/config/activity/ActivityConfigManager.h"

void ActivityConfigManager::CheckAndSetAllConfigs(int activityConfigId) {
    auto keep = [activityConfigId](auto& rows) { std::erase_if(rows, [=](auto& row) { return row.ActivityConfigId != activityConfigId; }); };
    keep(Cards);
    keep(LevelProbabilities);
    keep(Stages);
    keep(_npcNames);
    keep(Multipliers);
}
