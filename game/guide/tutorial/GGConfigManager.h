// The tables of guides in levels. A text that cannot be used leaves those that were there.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Manager.h"

struct GameGuideTables;

class GGConfigManager : public Manager<GGConfigManager> {
public:
    void ReadData();
    const GameGuideTables& Tables();                        // read when they are first asked for
    Vec2 GetSoftGuidePointOffset(int areaId);               // how far beside the area a hint points

private:
    std::shared_ptr<const GameGuideTables> tables;
};
