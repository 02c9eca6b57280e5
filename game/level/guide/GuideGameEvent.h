// Tells the guides what has just happened in a level.
#pragma once

#include "engine/core/Ref.h"
#include "game/config/GGEventTypeEnum.h"

#include <functional>

class Customer;

struct GuideGameEvent {
    GGEventTypeEnum GuideEventType = GGEventTypeEnum::None;
    int ParamId = 0;                         // id of the level, area, food or guide, or the seat; for LevelFailed, how it was lost
    int DropFoodId = 0, DropAreaId = 0, BurnFoodId = 0, BurnAreaId = 0;
    Ref<Customer> LeaveCustomer;             // a guest who has left or got angry
    std::function<void()> EndAction;         // runs when the guide is over (not after Reset), or at once if none starts
};
