// The guides that lead through the lobby and the world map.
#pragma once

#include "engine/core/Manager.h"

class WorldGuideManager : public Manager<WorldGuideManager> {
public:
    bool IsRunning() const;
};
