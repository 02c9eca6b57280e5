#include "game/guide/WorldGuideManager.h"

bool WorldGuideManager::IsRunning() const { return false; }
