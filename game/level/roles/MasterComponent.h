// The chef.
#pragma once

#include "engine/core/Geometry.h"
#include "game/level/roles/RoleComponent.h"

class PlateComponent;

enum class PlateType { E_ProcessByHand_ToCook, E_ProcessByCook_ToOrder };

class MasterComponent : public RoleComponent {
public:
    static MasterComponent* Instance();              // null outside a restaurant

    void AddTask(Component& place, std::function<void()> reached = {});   // he goes there when he has done the rest
    std::vector<PlateComponent*> GetPlateComponents() const;      // his hands
    Vec2 GetHandPlatePosByAreaId(int areaId) const;  // in the world; 0 when there is none
    void RefreshHands();
    void OnRevive();

    int CurHandCount = 0;                            // what he carries
};
