// The texts in the guides' speech bubbles.
#pragma once

#include "engine/data/Columns.h"

struct TutorialConfig {
    int Id = 0;
    std::string Tips;                                // text key
    std::vector<int> Pos;                            // x and y on the canvas; empty: in the middle
    int DialogType = 0;
    bool HasTapInfo = false;                         // shows the hint to tap
    bool HasButton = false;                          // the player taps this button, not what the guide points at
    ColumnList Columns() const;
};

struct HelpConfig {                                  // not used
    int Id = 0;
    std::string Key, Type, Title, Text, Sprite;
    ColumnList Columns() const;
};
