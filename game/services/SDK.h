// The root of the services that run beside the game: adverts, analytics, sign-in, attribution.
#pragma once

#include "engine/core/Manager.h"

class AdjustPlugin;

class SDK : public Manager<SDK> {
public:
    AdjustPlugin* adjustPlugin = nullptr;   // null until it is started
};
