/*
 * InitConfig loads no surnames and leaves the manager unchanged.
 */
#include "game/character/create/SurnameConfigManager.h"

void SurnameConfigManager::InitConfig() {}
