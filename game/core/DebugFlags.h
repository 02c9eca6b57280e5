// What the developers' menu has switched on. In players' builds these are constants: all off, at no cost.
#pragma once

#include "engine/core/PerRun.h"

#include <cstdint>

struct DebugFlags {
    bool AllFeatures = false;                        // the lobby shows most of its buttons, whatever the player has reached
    bool FreeUpgrades = false;                       // what the upgrade shop sells costs nothing, and comes at once
    float ActionDelay = 0.2f, ThinkDelay = 0.2f;     // seconds, for automatic players started from now on
    int64_t TimeAhead = 0;                           // milliseconds added to the server's time

#if DEVELOPMENT
    static DebugFlags& Current() {
        static PerRun<DebugFlags> flags;
        return *flags;
    }
#else
    static constexpr DebugFlags Current() { return {}; }
#endif
};
