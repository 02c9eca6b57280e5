// The tables of the Easter event's levels.
#pragma once

#include "engine/core/Manager.h"

struct WorldConfig;

class Easter2020LevelConfigManager : public Manager<Easter2020LevelConfigManager> {
public:
    const ::WorldConfig* GetWorldConfig() const;   // the event's own world; null when there is none
};
