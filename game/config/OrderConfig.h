// Which windows wait for one another. ConflictDialogManager holds them.
#pragma once

#include "engine/core/Columns.h"

class TableReader;

struct OrderConfig {
    int OrderId = 0;                                 // a window waits for open ones with a higher number; below 1 it never waits
    std::string DialogName;                          // its path, "Common/MainUI"
    std::vector<std::string> Friends;                // may open while this one is open
    ColumnList Columns() const;
};

struct OrderTables {
    std::vector<OrderConfig> OrderConfigs;
    void Read(TableReader& file);
};
