// What the developers' menu has switched on. In what players get all of it is off for good, and costs nothing.
#pragma once

#include "engine/core/PerRun.h"

#include <cstdint>

struct DebugFlags {
    bool AllFeatures = false;                        // the lobby shows every button, whatever the player has reached
    bool FreeUpgrades = false;                       // a tap on a machine of the shop sets its level
    float ActionDelay = 0.2f, ThinkDelay = 0.2f;     // seconds, of each automatic player that begins now
    int64_t TimeAhead = 0;                           // milliseconds that the game takes the server's clock for later than it is

#if DEVELOPMENT
    static DebugFlags& Now() {
        static PerRun<DebugFlags> flags;
        return *flags;
    }
#else
    static constexpr DebugFlags Now() { return {}; }
#endif
};
