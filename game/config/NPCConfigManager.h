// The actions that each guest's figure can perform.
#pragma once

#include "game/config/ActionConfig.h"
#include "game/config/ConfigManager.h"

class NPCConfigManager : public ConfigManager<NPCConfigManager, ActionTables> {
public:
    static void InitConfigs() { Load("Configs/NPCConfig/npc", "npc"); }
};
