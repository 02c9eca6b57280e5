// How figures move. NPCConfigManager holds them.
#pragma once

#include "engine/core/Columns.h"

class TableReader;

struct ActionConfig {
    std::string AnimationId;                         // the action, and its animation: "walk", "happy", ...
    bool Loop = false;
    bool BMirror = false;                            // not used
    std::string Animation;                           // not used
    ColumnList Columns() const;
};

struct ActionTables {
    OrderedMap<std::string, std::vector<ActionConfig>> NPCActionConfigsMap;   // by figure; unreadable ones are left out
    void Read(TableReader& file);
};
