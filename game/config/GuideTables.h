// What stands in the bubbles of the guides.
#pragma once

#include "engine/data/Columns.h"

struct TutorialConfig {
    int Id = 0;
    std::string Tips;                                // text key
    std::vector<int> Pos;                            // x and y on the canvas; else it stands in the middle
    int DialogType = 0;
    bool HasTapInfo = false;                         // with the hint to tap
    bool HasButton = false;                          // which is then what is tapped, not the thing that the guide shows
    ColumnList Columns() const;
};

struct HelpConfig {                                  // not used
    int Id = 0;
    std::string Key, Type, Title, Text, Sprite;
    ColumnList Columns() const;
};
