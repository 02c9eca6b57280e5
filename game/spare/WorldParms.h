// Put on nodes of the world map, to say which world or room they lead to.
#pragma once

#include "engine/core/Component.h"

struct UINextWorldParm : Component {
    ColumnList Columns() const override;
    int WorldId = 0;
};

struct UIPreWorldParm : Component {
    ColumnList Columns() const override;
    int WorldId = 0;
};

struct UIRoomUpgradeParm : Component {
    ColumnList Columns() const override;
    int RoomID = 0;
};

struct UIWorldMapParm : Component {
    ColumnList Columns() const override;
    int ID = 0;
};
