// What the figures of guests can do.
#pragma once

#include "game/config/ActionConfig.h"
#include "game/config/ConfigManager.h"

class NPCConfigManager : public ConfigManager<NPCConfigManager, ActionTables> {
public:
    static void InitConfigs() { Load("Configs/NPCConfig/npc", "npc"); }
};
