#pragma once

#include "engine/core/Columns.h"

#include <string>

// A whole save, as its player's device sent it.
struct StoredProfile {
    uint64_t version = 0;
    bool force = false;        // wins a conflict without asking the player
    std::string json;
    ColumnList Columns() const;
};
