// A restaurant's layout from the kitchen editor, as in "Configs/MapEditor/map1". Nothing uses these files yet.
#pragma once

#include "engine/core/Columns.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

struct MapCoord {
    float CoordX = 0, CoordY = 0;
    void DoOffset(float x, float y);
    std::string ToString() const;                // "x:1.5 y:2"
    ColumnList Columns() const;
};

struct MapRegion {                               // by two opposite corners, in any order
    float x = 0, y = 0, x1 = 0, y1 = 0;
    Vec2 GetMin() const { return {std::min(x, x1), std::min(y, y1)}; }
    Vec2 GetMax() const { return {std::max(x, x1), std::max(y, y1)}; }
    Vec2 GetCenter() const { return (GetMin() + GetMax()) * 0.5f; }
    Vec2 getSize() const { return GetMax() - GetMin(); }
    Rect GetRect() const { return {GetCenter(), GetCenter() + getSize()}; }   // its low corner is the region's centre
    bool Contains(float px, float py) const;     // including the edges
    void DoOffset(float dx, float dy);
    ColumnList Columns() const;
};

struct Decoration {
    int DecorationId = 0;
    std::vector<std::string> SrcList;            // pictures
    float CoordX = 0, CoordY = 0;
    int ZOrder = 0;
    ColumnList Columns() const;
};

struct SupplyArea {
    int AreaId = 0;
    std::string CCBName, AreaName;
    int ZOrder = 0;
    std::vector<MapRegion> ResponseRegions;      // where taps reach it
    MapCoord AnchorTile, ProgressTile;
    ColumnList Columns() const;
};
