// The chef.
#pragma once

#include "engine/core/Geometry.h"
#include "game/level/roles/RoleComponent.h"

class PlateComponent;

class MasterComponent : public RoleComponent {
public:
    static MasterComponent* Instance();              // null outside a restaurant

    void AddTask(Component& place, std::function<void()> reached = {});   // he goes there when he has done the rest
    // His hands, in the order in which a move takes them: "Cook", "Customer" ... A food or place may decide it.
    std::vector<PlateComponent*> GetPlateComponents(const std::string& move, int foodId = 0, Component* place = nullptr) const;
    Vec2 GetHandPlatePosByAreaId(int areaId) const;  // in the world; 0 when there is none
    void RefreshHands();
    void OnRevive();

    int CurHandCount = 0;                            // what he carries
};
