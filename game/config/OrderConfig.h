// Which windows wait for one another. ConflictDialogManager holds them.
#pragma once

#include "engine/data/Columns.h"

class TableReader;

struct OrderConfig {
    int OrderId = 0;                                 // only a window with 1 or more is held back
    std::string DialogName;                          // its path, "Common/MainUI"
    std::vector<std::string> Friends;                // which may open while it is open
    ColumnList Columns() const;
};

struct OrderTables {
    std::vector<OrderConfig> OrderConfigs;
    void Read(TableReader& file);
};
