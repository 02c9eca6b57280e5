#include "game/config/FurnitureConfig.h"

COLUMNS(FurnitureConfig, id, name, categoryName, pageid, prestige, advertising, priceDiamond, priceBanknotes, ShowPriority, iconImage,
        iconName, hungpoint, defaultpoint, unlockLevel, effectType)
COLUMNS(FurnitureCategoryConfig, id, prefabName, changeButton, categoryName)
COLUMNS(FurnitureSetupConfig, pageId, iconImage, iconName, prefabName)
