// What the player can put into a restaurant's dining hall. Of each category one piece stands there.
#pragma once

#include "engine/data/Columns.h"

#include <string>

struct FurnitureConfig {
    int id = 0;
    std::string name;                              // the key of its text
    std::string categoryName;
    int pageid = 0;                                // the id of its category
    int prestige = 0;                              // reputation for who owns it
    // Prices, of which the editor asks the first that is above 0; without any it is free.
    int advertising = 0, priceDiamond = 0, priceBanknotes = 0;   // videos, diamonds, banknotes
    int ShowPriority = 0;                          // not used
    std::string iconImage, iconName;               // atlas and sprite
    std::string hungpoint;                         // all nodes of this name below "GameOut" show it
    int defaultpoint = 0;                          // 1: stands there until the player chooses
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
    std::string iconImage, iconName, prefabName;
    ColumnList Columns() const;
};
