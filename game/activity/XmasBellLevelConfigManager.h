// The tables of the Christmas bell event's levels.
#pragma once

#include "engine/core/Manager.h"

struct WorldConfig;

class XmasBellLevelConfigManager : public Manager<XmasBellLevelConfigManager> {
public:
    const ::WorldConfig* GetWorldConfig() const;   // the event's own world; null when there is none
};
