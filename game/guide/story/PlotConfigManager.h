// The tables of the story's scenes.
#pragma once

#include "engine/core/Manager.h"

class PlotConfigManager : public Manager<PlotConfigManager> {
public:
    void InitConfigs();
};
