#include "game/character/doll/DollConfigManager.h"

void DollConfigManager::InitConfig() {}

const PartConfig* DollConfigManager::GetPartConfig(int) const { return nullptr; }

const SetConfig* DollConfigManager::GetSetConfig(int) const { return nullptr; }
