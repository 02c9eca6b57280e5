#include "game/level/story/PlotConfigManager.h"

#include "game/config/ConfigFile.h"
#include "game/core/FindRow.h"

void PlotConfigManager::InitConfigs() {
    if (std::unique_ptr<PlotTables> read = ConfigFile("Configs/CommonConfig/Plot", "plot").Read<PlotTables>()) tables = std::move(*read);
}

const PlotConfigs* PlotConfigManager::GetPlotConfig(int id) const { return tables.Plots.Find(id); }

const PlotConfigs* PlotConfigManager::GetPlotConfigByLevelID(int levelId) const {
    const PlotDataConfig* step = FindRow(tables.Configs, levelId, &PlotDataConfig::levelId);
    return step ? GetPlotConfig(step->plotPartId) : nullptr;
}
