// How clothes, hair and faces are put on a figure, and what the dress shop sells. DollConfigManager holds them.
#pragma once

#include "engine/data/Columns.h"

class TableReader;

// One wearable thing, or a part of the body. The rows of a gender: 1 male, 2 female.
struct PartConfig {
    int id = 0;
    std::string name;                                // of its text, too
    int gender = 0;
    std::string set;                                 // "Normal": everybody has it from the beginning
    int type = -1;                                   // what it takes the place of; below 9 it is the body
    int colour = -1;                                 // the kind of colour that is offered with it
    std::vector<int> correspondid;                   // where its pictures go
    std::vector<int> inColourArea;                   // not used
    std::string narrowImage, iconName;               // its icon in the shop: atlas and sprite
    int takeOff = 0;                                 // 1: it stands for wearing nothing there
    ColumnList Columns() const;
    bool IsBody() const { return type <= 8; }
};

struct CorrespondConfig {                            // where one picture of a part goes
    int id = 0;
    std::string skinName, slotNames, attachmentName; // of the skeleton
    std::string image;                               // below Skins, in lower case, as the files are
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

struct DressShopConfig {                             // one thing on sale
    int id = 0;                                      // of the part or the suit
    int type = 0;                                    // 1 suit, 2 clothes, 3 body
    int gender = 0;
    int pageId = 0, sellpageId = 0;                  // where it is listed; where it is sold besides
    int quality = 0;                                 // 0 to 3
    int diamond = 0, banknote = 0;                   // prices; neither: it is free
    int weights = 0;                                 // the heavier, the further ahead
    int sell = 0;
    int DressOfSet = 0;                              // 1: it comes with a suit, and is listed only once it is owned
    ColumnList Columns() const;
};

struct SetConfig {                                   // a suit
    int setId = 0;
    std::string setName, showName;                   // showName: of its text
    int gender = 0;
    std::vector<int> element;                        // its parts
    std::string setNarrowImage, iconName;
    int price = 0;
    std::string animationRootDirectory;              // a template that surrounds who wears all of it
    ColumnList Columns() const;
};

struct ConflictConfig {                              // what goes when a part of this type is put on
    int typeId = 0;
    std::vector<int> replacementRelationship;        // part types
    int gender = 0;
    int Solution = 0;                                // a part that then fills the gap; 0 or less: there is none
    ColumnList Columns() const;
};

struct SkeletonConfig {
    int gender = 0;
    std::string skeletonData, skeletonMaterial;
    ColumnList Columns() const;
};

struct ExtensionConfig {                             // what every figure of a gender has besides its parts
    int id = 0, correspondId = 0, gender = 0;
    ColumnList Columns() const;
};

struct DollTables {
    std::vector<PartConfig> PartConfigs;             // first the body's
    std::vector<CorrespondConfig> CorrespondConfigs;
    std::vector<ColourConfig> ColourConfigs;
    std::vector<ShopSetupConfig> ShopSetupConfigs;   // by page
    std::vector<DressShopConfig> DressShopConfigs;
    std::vector<SetConfig> SetConfigs;
    std::vector<ConflictConfig> ConflictConfigs;
    std::vector<SkeletonConfig> SkeletonConfigs;
    std::vector<ExtensionConfig> ExtensionConfigs;
    int maxQuality = std::numeric_limits<int>::min();
    void Read(TableReader& file);

protected:
    OrderedMap<int, const PartConfig*> parts;
    OrderedMap<int, const CorrespondConfig*> cells;
    OrderedMap<int, const DressShopConfig*> goods;
};
