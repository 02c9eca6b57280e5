// The tables of guides in levels.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Manager.h"

class GGConfigManager : public Manager<GGConfigManager> {
public:
    void ReadData();
    Vec2 GetSoftGuidePointOffset(int areaId) const;         // how far beside the area a hint points
};
