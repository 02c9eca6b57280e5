// The moments of a level at which a guide may start or continue.
#pragma once

#include "engine/core/Ref.h"

#include <functional>

class Customer;

enum class GGEventTypeEnum {
    None, LevelStart, LevelFailed, LevelSuccess,
    CustomerShowOrder = 11, CustomerProduced,
    AreaWorkFinished = 21, AreaWorkStart,
    FoodDone = 31, FoodBurn, DropFood, GuideFinished,
    Immediately = 41, TouchAny, TouchSmallFoodButton, TouchBigFoodButton, TouchArea,
    TouchHole = 47, PopLevelFailedUI, ProvideFood, TouchTable, CollectDishGold, ClickNpcBtn, GetFood, HelperReady,
};

struct GuideGameEvent {
    GGEventTypeEnum GuideEventType = GGEventTypeEnum::None;
    int ParamId = 0;                         // id of the level, area, food or guide, or the seat; for LevelFailed, how it was lost
    int DropFoodId = 0, DropAreaId = 0, BurnFoodId = 0, BurnAreaId = 0;
    Ref<Customer> LeaveCustomer;             // a guest who has left or got angry
    std::function<void()> EndAction;         // runs when the guide is over, or at once if none starts
};
