// Furniture for a restaurant's dining hall. One piece of each category stands there.
#pragma once

#include "engine/core/Columns.h"

#include <string>

struct FurnitureConfig {
    int id = 0;
    std::string name;                              // the key of its text
    std::string categoryName;
    int pageid = 0;                                // the id of its category
    int prestige = 0;                              // reputation that the player gets for owning it
    // Prices: the first one above 0 counts; free if there is none.
    int advertising = 0, priceDiamond = 0, priceBanknotes = 0;   // videos, diamonds, banknotes
    int ShowPriority = 0;                          // not used
    std::string iconImage, iconName;               // atlas and sprite
    std::string hungpoint;                         // all nodes of this name below "GameOut" show it
    int defaultpoint = 0;                          // 1: stands there until another is chosen
    int unlockLevel = 0;                           // the level id from which it is sold
    int effectType = 0;                            // 0: sparkles when it is placed
    ColumnList Columns() const;
};

struct FurnitureCategoryConfig {
    int id = 0;
    std::string prefabName;                        // not used
    std::string changeButton;                      // the node where its editor opens
    std::string categoryName;
    ColumnList Columns() const;
};

struct FurnitureSetupConfig {                      // a tab of the editor's list, which leads to another category
    int pageId = 0;
    std::string iconImage, iconName, prefabName;   // prefabName is not used
    ColumnList Columns() const;
};
