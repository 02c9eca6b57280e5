// For tests that need the lobby or the map to themselves: nothing opens there by itself, except at the places in `allowed`.
#pragma once

#include "game/guide/checkchain/CheckStep.h"

#include <algorithm>
#include <initializer_list>

inline void QuietLobby(std::initializer_list<CheckPlace> allowed = {}) {
    for (int i = 0; i < static_cast<int>(CheckPlace::Count); ++i) {
        auto place = static_cast<CheckPlace>(i);
        if (std::ranges::find(allowed, place) == allowed.end()) CheckSteps::Replace(place, {});
    }
}
