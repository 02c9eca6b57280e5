// How clothes, hair and faces are put on a figure, and what the dress shop sells. DollConfigManager holds them.
#pragma once

#include "engine/core/Columns.h"

class TableReader;

// One wearable thing, or a part of the body. The rows of a gender: 1 male, 2 female.
struct PartConfig {
    int id = 0;
    std::string name;                                // also the key of its text
    int gender = 0;
    std::string set;                                 // "Normal": owned from the start
    int type = -1;                                   // replaces the worn part of this type; below 9: body
    int colour = -1;                                 // the ColourConfig type offered with it
    std::vector<int> correspondid;                   // its pictures' CorrespondConfigs
    std::vector<int> inColourArea;                   // not used
    std::string narrowImage, iconName;               // its icon in the shop: atlas and sprite
    int takeOff = 0;                                 // 1: stands for wearing nothing of this type
    ColumnList Columns() const;
    bool IsBody() const { return type <= 8; }
};

struct CorrespondConfig {                            // where one picture of a part goes
    int id = 0;
    std::string skinName, slotNames, attachmentName; // names in the skeleton; only slotNames is used
    std::string image;                               // below Skins, in lower case like the files
    int colour = 0;                                  // the ColourConfig type that tints it
    ColumnList Columns() const;
};

struct ColourConfig {
    int id = 0, gender = 0;                          // together the key; later rows win
    int type = 0;                                    // PartConfig::colour refers to it
    std::string Colorscale;                          // "#ffcc99"
    int defaultColor = 0;                            // above 0: the default of its type; the last such row wins
    ColumnList Columns() const;
};

struct ShopSetupConfig {                             // a shop page
    int pageId = 0;                                  // pages are listed in this order
    int pageType = 0;                                // DressShopType: the shop that the page belongs to
    int shopNum = 0;                                 // number of offers; only for LimitShop
    std::string iconImage, iconName;
    ColumnList Columns() const;
};

struct DressShopConfig {                             // one thing on sale
    int id = 0;                                      // part or suit
    int type = 0;                                    // not used: 1 suit, 2 clothes, 3 body
    int gender = 0;
    int pageId = 0, sellpageId = 0;                  // the page; sellpageId is not used
    int quality = 0;                                 // 0 to 3
    int diamond = 0, banknote = 0;                   // prices; free if both are 0
    int weights = 0;                                 // higher weights come first
    int sell = 0;                                    // 1: on sale
    int DressOfSet = 0;                              // 1: part of a suit; listed only once it is owned
    ColumnList Columns() const;
};

struct SetConfig {                                   // a suit
    int setId = 0;
    std::string setName, showName;                   // showName: key of its text
    int gender = 0;
    std::vector<int> element;                        // its parts
    std::string setNarrowImage, iconName;
    int price = 0;                                   // not used: see DressShopConfig
    std::string animationRootDirectory;              // template of an effect around a figure in this suit
    ColumnList Columns() const;
};

struct ConflictConfig {                              // what is taken off when a part of this type is put on
    int typeId = 0;
    std::vector<int> replacementRelationship;        // part types
    int gender = 0;
    int Solution = 0;                                // a part that then fills the gap; 0 or less: there is none
    ColumnList Columns() const;
};

struct SkeletonConfig {
    int gender = 0;
    std::string skeletonData, skeletonMaterial;      // skeletonMaterial is not used
    ColumnList Columns() const;
};

struct ExtensionConfig {                             // what every figure of a gender shows besides its parts
    int id = 0, correspondId = 0, gender = 0;
    ColumnList Columns() const;
};

struct DollTables {
    std::vector<PartConfig> PartConfigs;             // body parts first
    std::vector<CorrespondConfig> CorrespondConfigs;
    std::vector<ColourConfig> ColourConfigs;
    std::vector<ShopSetupConfig> ShopSetupConfigs;   // sorted by pageId
    std::vector<DressShopConfig> DressShopConfigs;
    std::vector<SetConfig> SetConfigs;
    std::vector<ConflictConfig> ConflictConfigs;
    std::vector<SkeletonConfig> SkeletonConfigs;
    std::vector<ExtensionConfig> ExtensionConfigs;
    int maxQuality = std::numeric_limits<int>::min();
    void Read(TableReader& file);

protected:
    OrderedMap<int, const PartConfig*> parts;
    OrderedMap<int, const CorrespondConfig*> placements;
    OrderedMap<int, const DressShopConfig*> goods;
};
