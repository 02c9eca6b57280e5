/*
 * InitConfigs loads no plot configs and changes no state.
 */
#include "game/guide/story/PlotConfigManager.h"

void PlotConfigManager::InitConfigs() {}
