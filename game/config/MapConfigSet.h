// All tables of one restaurant. They never change once read, and live as long as somebody holds the set.
#pragma once

#include "game/config/DiningNavConfig.h"
#include "game/config/FurnitureConfig.h"
#include "game/config/MapTables.h"

class ConfigFile;
class TableReader;

struct MapConfigSet {
    static ConfigFile FileOf(int mapId);                 // read it with ConfigFile::Read<MapConfigSet>()
    void Read(TableReader& file);

    std::vector<CopyConfig> CopyConfigs;                 // levels
    std::vector<TimelineConfig> TimelineConfigs;         // their guests
    std::vector<FoodConfig> FoodConfigs;
    std::vector<FormulaConfig> FormulaConfigs;
    std::vector<CookRegionConfig> CookRegionConfigs;     // one for each area
    std::vector<FoodRegionConfig> FoodRegionConfigs;
    std::vector<PlateRegionConfig> PlateRegionConfigs;
    std::vector<UnlockRegionConfig> UnlockRegionConfigs;
    std::vector<HandtrayWeightConfig> handtrayWeight;
    std::vector<DecorationConfig> DecorationConfigs;
    std::vector<DecorationConfig> Map99DecorationConfigs;   // used instead while this kitchen is map 99
    std::vector<UpgradeConfig> UpgradeConfigs;
    std::vector<ReputationConfig> Reputationconfigs;
    std::vector<StageRewardConfig> StageRewardConfigs;
    std::vector<FurnitureConfig> furniture;
    std::vector<FurnitureCategoryConfig> furnitureCategory;
    std::vector<FurnitureSetupConfig> furnitureSetup;
    DiningNavConfig diningNavCfg;

    // The first row that matches; null if there is none.
    const CopyConfig* GetCopyConfig(int levelId) const;
    const TimelineConfig* GetTimeLineConfigByLvId(int levelId) const;
    const FoodConfig* GetFoodConfigByFoodId(int foodId) const;
    const FormulaConfig* GetFormulaConfigById(int id) const;
    const UnlockRegionConfig* GetUnlockRegionConfigByAreaId(int areaId) const;
    const UpgradeConfig* GetUpConfigs(int id, int level) const;
    const FurnitureConfig* GetFurnitureById(int id) const;

    // All rows that match, in the order of their table.
    template <class Row>
    using Rows = std::vector<const Row*>;
    Rows<CookRegionConfig> GetAreaConfigs(int areaId) const;
    Rows<FoodConfig> GetChildrenFoodConfigs() const;                  // foods that are shown as parts of a dish
    Rows<FoodConfig> GetParentFoodConfigsByChildId(int foodId) const; // foods that contain this one
    Rows<FurnitureConfig> GetFurnitureByPageId(int pageId) const;     // this and the next two return each id once
    Rows<FurnitureConfig> GetFurnitureByCategory(std::string_view categoryName) const;
    Rows<FurnitureConfig> GetCategoryFurniture(int furnitureId) const;   // all furniture of its category, itself included
    const std::vector<FurnitureCategoryConfig>& GetAllCategoryFurniture() const { return furnitureCategory; }
};
