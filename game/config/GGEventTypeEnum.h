// The moments of a level at which a guide may start or continue.
#pragma once

enum class GGEventTypeEnum {
    None, LevelStart, LevelFailed, LevelSuccess,
    CustomerShowOrder = 11, CustomerProduced,
    AreaWorkFinished = 21, AreaWorkStart,
    FoodDone = 31, FoodBurn, DropFood, GuideFinished,
    Immediately = 41, TouchAny, TouchSmallFoodButton, TouchBigFoodButton, TouchArea,
    TouchHole = 47, PopLevelFailedUI, ProvideFood, TouchTable, CollectDishGold, ClickNpcBtn, GetFood, HelperReady,
};
