// The texts in the guides' speech bubbles.
#pragma once

#include "engine/core/Columns.h"

class TableReader;

struct TutorialConfig {
    int Id = 0;
    std::string Tips;                                // text key
    std::vector<int> Pos;                            // canvas units from the middle of the screen, x and y; empty: the middle
    int DialogType = 0;
    bool HasTapInfo = false;                         // shows the hint to tap
    bool HasButton = false;                          // shows an OK button: the player taps that, not what the guide points at
    ColumnList Columns() const;
};

struct HelpConfig {                                  // not used
    int Id = 0;
    std::string Key, Type, Title, Text, Sprite;
    ColumnList Columns() const;
};

struct GuideTables {
    std::vector<TutorialConfig> TutorialConfigs;
    std::vector<HelpConfig> HelpConfigs;
    void Read(TableReader& file);
};
