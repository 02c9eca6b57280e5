/*
 * Reads no data and gives the same default offset for every id.
 */
#include "game/guide/tutorial/GGConfigManager.h"

void GGConfigManager::ReadData() {}

Vec2 GGConfigManager::GetSoftGuidePointOffset(int) const { return {}; }
