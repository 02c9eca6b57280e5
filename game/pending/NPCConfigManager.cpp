/*
 * InitConfigs loads nothing, so it has no result to wait for.
 */
#include "game/level/customers/NPCConfigManager.h"

void NPCConfigManager::InitConfigs() {}
