// Where a food lies ready.
#pragma once

#include "game/level/voziver/BaseComponent.h"

struct FoodConfig;
struct FoodRegionConfig;

class FoodComponent : public BaseComponent {
public:
    bool IsUnlock = false;
    const ::FoodConfig* FoodConfig = nullptr;        // what it hands out
    const ::FoodRegionConfig* FoodRegionConfig = nullptr;
};
