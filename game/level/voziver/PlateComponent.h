// A plate on the counter, or one of the chef's hands.
#pragma once

#include "game/level/voziver/BaseComponent.h"

struct PlateRegionConfig;

class PlateComponent : public BaseComponent {
public:
    bool IsUnlock = false;
    int CurrentFoodId = 0;                           // 0 = empty
    const ::PlateRegionConfig* PlateRegionConfig = nullptr;
};
