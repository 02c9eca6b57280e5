#include "game/config/DollTables.h"

#include "engine/core/Ascii.h"
#include "game/config/TableReader.h"

COLUMNS(PartConfig, id, name, gender, set, type, colour, correspondid, inColourArea, narrowImage, iconName, takeOff)
COLUMNS(CorrespondConfig, id, skinName, slotNames, attachmentName, image, colour)
COLUMNS(ColourConfig, id, gender, type, Colorscale, defaultColor)
COLUMNS(ShopSetupConfig, pageId, pageType, shopNum, iconImage, iconName)
COLUMNS(DressShopConfig, id, type, gender, pageId, sellpageId, quality, diamond, banknote, weights, sell, DressOfSet)
COLUMNS(SetConfig, setId, setName, showName, gender, element, setNarrowImage, iconName, price, animationRootDirectory)
COLUMNS(ConflictConfig, typeId, replacementRelationship, gender, Solution)
COLUMNS(SkeletonConfig, gender, skeletonData, skeletonMaterial)
COLUMNS(ExtensionConfig, id, correspondId, gender)

void DollTables::Read(TableReader& file) {
    file.Table("bodyslotconfig", PartConfigs);
    std::vector<PartConfig> clothes;
    file.Table("dressconfig", clothes);
    std::ranges::move(clothes, std::back_inserter(PartConfigs));
    file.Index("bodyslotconfig and dressconfig", PartConfigs, &PartConfig::id, parts);
    file.Table("correspondconfig", CorrespondConfigs);
    for (CorrespondConfig& cell : CorrespondConfigs) cell.image = LowerCase(cell.image);
    file.Index("correspondconfig", CorrespondConfigs, &CorrespondConfig::id, placements);
    file.Table("colourconfig", ColourConfigs);
    file.Table("shopsetupconfig", ShopSetupConfigs);
    file.Unique("shopsetupconfig", ShopSetupConfigs, &ShopSetupConfig::pageId);
    std::ranges::stable_sort(ShopSetupConfigs, {}, &ShopSetupConfig::pageId);
    file.Table("dressshopconfig", DressShopConfigs);
    file.Index("dressshopconfig", DressShopConfigs, &DressShopConfig::id, goods);
    for (const DressShopConfig& row : DressShopConfigs) maxQuality = std::max(maxQuality, row.quality);
    file.Table("setconfig", SetConfigs);
    file.Table("conflictconfig", ConflictConfigs);
    file.Table("skeletonconfig", SkeletonConfigs);
    file.Table("extensionconfig", ExtensionConfigs);
}
