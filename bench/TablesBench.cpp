/*
 * Times the reading of the config tables. What the Read calls return is dropped at once, as only
 * the reading counts. Each round gets a new engine while the clock is stopped, so nothing that the
 * last one had opened is reused.
 */
#include "bench/Bench.h"
#include "engine/Engine.h"
#include "game/config/ActionConfig.h"
#include "game/config/DollTables.h"
#include "game/config/GameConfigManager.h"
#include "game/config/GuildConfigs.h"
#include "game/config/LocaleConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/OrderConfig.h"
#include "game/config/StoryTables.h"
#include "game/config/WorldConfigManager.h"

namespace {

const Bench tables("all tables of a start", 50, [](benchmark::State& state) {
    std::unique_ptr<Engine> engine;
    for (auto _ : state) {
        state.PauseTiming();
        // The old engine has to go first: the assignment alone would build the new one while the
        // old one still runs, and Engine's constructor throws then.
        engine.reset();
        engine = std::make_unique<Engine>(EngineOptions{.window = false, .sound = false});   // opens the bundles again
        state.ResumeTiming();
        GameConfigManager::InitConfigs();
        WorldConfigManager::InitConfigs();
        MapConfigSet::FileOf(1).Read<MapConfigSet>();
        LocaleConfigManager::Instance().InitConfigs();
        ConfigFile("Configs/CommonConfig/guild").Read<GuildConfigs>();
        ConfigFile("Configs/CommonConfig/Story").Read<StoryConfigs>();
        ConfigFile("Configs/CommonConfig/Plot", "plot").Read<PlotTables>();
        ConfigFile("Configs/CommonConfig/conflict", "conflict").Read<OrderTables>();
        ConfigFile("Configs/NPCConfig/npc", "npc").Read<ActionTables>();
        ConfigFile("Configs/DollConfig/doll", "doll").Read<DollTables>();
    }
});

}  // namespace
