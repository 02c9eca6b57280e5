// What an event pays for a won level, as windows show it.
#pragma once

#include <string>

struct LevelPrize {
    std::string Sprite, Name;
    int Count = 0;                                   // 0: nothing
};
