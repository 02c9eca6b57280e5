// A stove or a machine. What it cooks burns when nobody takes it.
#pragma once

#include "game/level/voziver/BaseComponent.h"

struct CookRegionConfig;
struct FoodConfig;

class CookComponent : public BaseComponent {
public:
    bool IsProcessRawMachine() const;                // it takes food from the hands
    int GetCurrentFoodId() const;                    // 0 = empty
    float GetWorkProgress() const;                   // up to 1
    float GetLeftWorkTime() const;                   // seconds

    bool IsUnlock = false;
    bool IsOverCooked = false;                       // burnt
    const ::CookRegionConfig* CookRegionConfig = nullptr;
    const FoodConfig* CurrentFoodConfig = nullptr;
};
