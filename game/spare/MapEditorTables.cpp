#include "game/spare/MapEditorTables.h"

COLUMNS(MapCoord, CoordX, CoordY)
COLUMNS(MapRegion, x, y, x1, y1)
COLUMNS(Decoration, DecorationId, SrcList, CoordX, CoordY, ZOrder)
COLUMNS(SupplyArea, AreaId, CCBName, AreaName, ZOrder, ResponseRegions, AnchorTile, ProgressTile)

void MapCoord::DoOffset(float x, float y) {
    CoordX += x;
    CoordY += y;
}

std::string MapCoord::ToString() const { return fmt::format("x:{} y:{}", CoordX, CoordY); }

bool MapRegion::Contains(float px, float py) const {
    return px >= GetMin().x && px <= GetMax().x && py >= GetMin().y && py <= GetMax().y;
}

void MapRegion::DoOffset(float dx, float dy) {
    x += dx;
    x1 += dx;
    y += dy;
    y1 += dy;
}
