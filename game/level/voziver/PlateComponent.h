// A plate on the counter, or one of the chef's hands.
#pragma once

#include "game/level/voziver/BaseComponent.h"

class CookComponent;
struct PlateRegionConfig;

enum class PlateComponentTypeEnum {
    E_Normal_ToOrder = 1,
    E_ProcessByCook_ToOrder,                         // takes what a stove has done
    E_CombinedRawFood_ToMachine,                     // where foods are put together for a machine
};

class PlateComponent : public BaseComponent {
public:
    // False, and nothing changes, when it does not go onto this plate. `onlyPrecheck`: nothing changes in any case.
    bool AddChildFood(int foodId, bool onlyPrecheck = false, CookComponent* from = nullptr);
    void OnRevive();

    PlateComponentTypeEnum PlateType = PlateComponentTypeEnum::E_Normal_ToOrder;
    bool IsUnlock = false;
    int CurrentFoodId = 0;                           // 0 = empty
    const ::PlateRegionConfig* PlateRegionConfig = nullptr;
};
