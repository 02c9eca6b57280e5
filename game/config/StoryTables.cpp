#include "game/config/StoryTables.h"

#include "engine/core/Log.h"
#include "game/config/TableReader.h"

COLUMNS(PlotDataConfig, plotPartId, plotId, nextPlotId, levelId, rolesType, roles, rolesName, rolesInText, rolesNameposition,
        npcAnimation, standbyAnimation, animationTime, outputText, destroyRoles, StoredAs(rolesModelType, "rolesModleType"),
        reward_ID, path)
COLUMNS(StoryDataConfig, Id, Requirement, RewardType, Reward1_ID, Reward1_Num, Reward2_ID, Reward2_Num, Reward3_ID, Reward3_Num,
        Reward4_ID, Reward4_Num)
COLUMNS(StoryConfigs, StoryData)

void PlotTables::Read(TableReader& file) {
    for (size_t i = 0; i < file.Root().Size(); ++i) {
        auto [world, rows] = file.Root().At(i);
        if (!world.starts_with("world")) continue;
        std::vector<PlotDataConfig> steps;
        std::string fault = TableReader::Fault(rows, steps);
        if (fault.empty()) std::ranges::move(steps, std::back_inserter(Configs));
        else Log::Error("the scenes of {} are left out: {}", world, fault);
    }
    for (const PlotDataConfig& step : Configs) {
        PlotConfigs& plot = Plots[step.plotPartId];
        plot.Id = step.plotPartId;
        plot.plotDataConfigs.push_back(step);
    }
}

void StoryConfigs::Read(TableReader& file) { file.Value("the story's file", file.Root(), *this); }
