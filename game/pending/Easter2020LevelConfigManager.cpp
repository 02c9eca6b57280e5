#include "game/activity/Easter2020LevelConfigManager.h"

const WorldConfig* Easter2020LevelConfigManager::GetWorldConfig() const { return nullptr; }
