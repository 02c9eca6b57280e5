// How clothes, hair and faces are put on a figure, and the pages of the dress shop. DollConfigManager holds them.
#pragma once

#include "engine/data/Columns.h"

class TableReader;

struct CorrespondConfig {                            // where one picture of a part goes
    int id = 0;
    std::string skinName, slotNames, attachmentName; // of the skeleton
    std::string image;                               // in lower case, as the files are
    int colour = 0;                                  // the kind of colour that tints it
    ColumnList Columns() const;
};

struct ColourConfig {
    int id = 0, gender = 0;                          // together the key; later rows win
    int type = 0;                                    // the kind
    std::string Colorscale;                          // "#ffcc99"
    int defaultColor = 0;                            // above 0: the first choice of its kind; the last such row wins
    ColumnList Columns() const;
};

struct ShopSetupConfig {                             // a page
    int pageId = 0;                                  // they are listed in this order
    int pageType = 0;                                // the tab
    int shopNum = 0;                                 // places on it
    std::string iconImage, iconName;
    ColumnList Columns() const;
};

struct DollTables {
    std::vector<CorrespondConfig> CorrespondConfigs;
    std::vector<ColourConfig> ColourConfigs;
    std::vector<ShopSetupConfig> ShopSetupConfigs;
    void Read(TableReader& file);
};
