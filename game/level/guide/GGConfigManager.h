// The tables of guides in levels. If a file can't be used, the old tables stay.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Manager.h"

struct GameGuideTables;

class GGConfigManager : public Manager<GGConfigManager> {
public:
    void ReadData();
    const GameGuideTables& Tables();                        // reads them on first use
    Vec2 GetSoftGuidePointOffset(int areaId);               // offset from the area to where a hint points

private:
    std::shared_ptr<const GameGuideTables> tables;
};
