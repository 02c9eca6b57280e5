// Layouts of the restaurants from the kitchen editor. Nothing uses them yet.
#pragma once

#include "engine/core/Manager.h"
#include "game/spare/MapEditorTables.h"

class TableReader;

struct GameEditorConfigSet {
    int MapId = 0;
    std::vector<Decoration> Decorations;
    std::vector<SupplyArea> SupplyAreas;
    std::vector<MapCoord> TakeoutAreas, CustomerEntrances;
    void Read(TableReader& file);
};

class GameEditorConfigManager : public Manager<GameEditorConfigManager> {
public:
    void InitConfigs();                              // reads the first four restaurants; one without a file stays empty
    std::vector<GameEditorConfigSet> GameEditorConfigSets;
};
