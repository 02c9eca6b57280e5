/*
 * Reads the layouts of maps 1 to 4 and appends them in this order, so map n is found at index n -
 * 1.
 */
#include "game/spare/GameEditorConfigManager.h"

#include "game/config/ConfigFile.h"

void GameEditorConfigSet::Read(TableReader& file) {
    file.TableIfAny("decorationList", Decorations);
    file.TableIfAny("customerEntrances", CustomerEntrances);
    file.TableIfAny("takeoutAreas", TakeoutAreas);
    file.TableIfAny("supplyAreas", SupplyAreas);
}

void GameEditorConfigManager::InitConfigs() {
    for (int map = 1; map <= 4; ++map) {
        auto layout = ConfigFile(fmt::format("Configs/MapEditor/map{}", map)).Read<GameEditorConfigSet>();
        // A map without a layout still gets an empty set, or the later ones would move to wrong
        // indexes.
        GameEditorConfigSets.push_back(layout ? std::move(*layout) : GameEditorConfigSet());
    }
}
