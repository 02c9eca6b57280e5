#include "game/config/DollTables.h"

#include "engine/data/Ascii.h"
#include "game/config/TableReader.h"

COLUMNS(CorrespondConfig, id, skinName, slotNames, attachmentName, image, colour)
COLUMNS(ColourConfig, id, gender, type, Colorscale, defaultColor)
COLUMNS(ShopSetupConfig, pageId, pageType, shopNum, iconImage, iconName)

void DollTables::Read(TableReader& file) {
    file.Table("correspondconfig", CorrespondConfigs);
    for (CorrespondConfig& cell : CorrespondConfigs) cell.image = LowerCase(cell.image);
    file.Unique("correspondconfig", CorrespondConfigs, &CorrespondConfig::id);
    file.Table("colourconfig", ColourConfigs);
    file.Table("shopsetupconfig", ShopSetupConfigs);
    file.Unique("shopsetupconfig", ShopSetupConfigs, &ShopSetupConfig::pageId);
}
