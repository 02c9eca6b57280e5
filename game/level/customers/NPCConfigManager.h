// What the figures of guests can do.
#pragma once

#include "engine/core/Manager.h"

class NPCConfigManager : public Manager<NPCConfigManager> {
public:
    void InitConfigs();
};
