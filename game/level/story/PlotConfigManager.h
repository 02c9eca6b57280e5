// The tables of the story's scenes.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/StoryTables.h"

class PlotConfigManager : public Manager<PlotConfigManager> {
public:
    void InitConfigs();                                     // if a table can't be read, the old ones stay
    const PlotConfigs* GetPlotConfig(int id) const;         // null when there is none
    const PlotConfigs* GetPlotConfigByLevelID(int levelId) const;

private:
    PlotTables tables;
};
