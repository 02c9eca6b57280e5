/*
 * GetWorldConfig returns null, so a caller has to test the pointer before reading it.
 */
#include "game/activity/XmasBellLevelConfigManager.h"

const WorldConfig* XmasBellLevelConfigManager::GetWorldConfig() const { return nullptr; }
