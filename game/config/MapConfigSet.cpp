#include "game/config/MapConfigSet.h"

#include "game/config/ConfigFile.h"
#include "game/config/TableChecks.h"
#include "game/core/FindRow.h"

#include <unordered_set>

static bool Contains(const std::vector<int>& ids, int id) { return std::ranges::find(ids, id) != ids.end(); }

// Merges an area's rows into one stove that takes all their foods.
static std::vector<CookRegionConfig> Merged(const std::vector<CookRegionConfig>& rows) {
    std::vector<CookRegionConfig> stoves;
    for (const CookRegionConfig& row : rows) {
        auto stove = std::ranges::find(stoves, row.AreaId, &CookRegionConfig::AreaId);
        if (stove == stoves.end()) stove = stoves.insert(stove, row);
        else stove->IsCombinedFoodCook = true;
        stove->SupplyMaterialList.push_back(row.SupplyMaterial);
        stove->PhaseFormulaId1_List.push_back(row.PhaseFormulaId1);
        stove->PhaseFormulaId2_List.push_back(row.PhaseFormulaId2);
    }
    return stoves;
}

// Fills in what the upgrade window shows: the kitchen's real cooking time or price. A row has a value of its own only if it shows
// something else, such as a whole bowl.
static void FillProperty(const MapConfigSet& map, const UpgradeConfig& row, std::string_view what, int& value) {
    size_t level = static_cast<size_t>(std::max(row.Level, 0));
    if (value != 0) return;
    if (what == "upg_price" && !row.FoodIds.empty()) {
        const FoodConfig* food = map.GetFoodConfigByFoodId(row.FoodIds.front());
        if (food && level < food->Price.size()) value = food->Price[level];
    } else if (what == "upg_time" && !row.AreaIds.empty()) {
        const CookRegionConfig* stove = FindRow(map.CookRegionConfigs, row.AreaIds.front(), &CookRegionConfig::AreaId);
        if (stove && level < stove->PhaseTime1.size()) value = stove->PhaseTime1[level];
    }
}

// Of several rows with the same key, the first one counts.
template <class Row>
static void NoteRepeated(TableReader& file, std::string_view name, const std::vector<Row>& rows, int Row::*key) {
    std::unordered_set<int> seen;
    for (const Row& row : rows)
        if (!seen.insert(row.*key).second) file.Ignore(fmt::format("{} has {} twice", name, row.*key));
}

// A value that nothing in the level follows. Null if there is none.
static const char* WhatHasNoEffect(const CopyConfig& level) {
    constexpr int delightedGuests = 5, anyMistake = 99;
    int lostBy = level.LevelFailType;
    if (level.LevelPassType < -1 || level.LevelPassType > 2) return "has a LevelPassType that nothing counts, so it cannot be won";
    if (lostBy < 0 || (lostBy > delightedGuests && lostBy != anyMistake)) return "has an unknown LevelFailType";
    if (lostBy != 0 && lostBy != delightedGuests && level.FailValue > 1) return "needs a FailValue of 1, because the first mistake loses it";
    if (std::max(level.PatientTime.size(), level.CustomerGapTime.size()) > level.PromptLocation.size() + 1)
        return "has more entries in PatientTime or CustomerGapTime than waves in PromptLocation";
    return nullptr;
}

ConfigFile MapConfigSet::FileOf(int mapId) {
    return ConfigFile(fmt::format("Configs/Map{}Config/mapconfigs", mapId), fmt::format("map{}configs", mapId));
}

void MapConfigSet::Read(TableReader& file) {
    file.Table("level", CopyConfigs);
    file.Table("timeline", TimelineConfigs);
    file.TableIfAny("food", FoodConfigs);
    file.TableIfAny("formula", FormulaConfigs);
    file.TableIfAny("cookareaconfigs", CookRegionConfigs);
    file.TableIfAny("dishareaconfigs", FoodRegionConfigs);
    file.TableIfAny("trayareaconfigs", PlateRegionConfigs);
    file.TableIfAny("regionunlock", UnlockRegionConfigs);
    file.TableIfAny("handtrayweight", handtrayWeight);
    file.TableIfAny("decorationbindconfigs", DecorationConfigs);
    file.TableIfAny("map99_decorationbindconfigs", Map99DecorationConfigs);
    file.TableIfAny("upgrade", UpgradeConfigs);
    file.TableIfAny("reputation", Reputationconfigs);
    file.TableIfAny("stagereward", StageRewardConfigs);
    file.TableIfAny("furnitureconfig", furniture);
    file.TableIfAny("furniturecategoryconfig", furnitureCategory);
    file.TableIfAny("furnituresetupconfig", furnitureSetup);
    file.TableIfAny("npcmovehungconfig", diningNavCfg.npcmovehungconfig);
    file.TableIfAny("npcplayerconfig", diningNavCfg.npcplayerconfig);
    file.TableIfAny("npcmoveconfig", diningNavCfg.npcmoveconfig);

    bool onlyHall = FoodConfigs.empty() && !diningNavCfg.npcmoveconfig.empty();   // its kitchen is borrowed, and comes with the levels
    if (!onlyHall && (CopyConfigs.empty() || TimelineConfigs.empty())) file.Fail("level or timeline is empty");
    NoteRepeated(file, "level", CopyConfigs, &CopyConfig::LevelId);
    NoteRepeated(file, "timeline", TimelineConfigs, &TimelineConfig::LevelId);
    NoteRepeated(file, "food", FoodConfigs, &FoodConfig::Id);
    NoteRepeated(file, "formula", FormulaConfigs, &FormulaConfig::Id);
    // The price of a food is calculated from its parts, so no food may be a part of itself.
    CheckParts(file, "food", FoodConfigs, &FoodConfig::Id, [](const FoodConfig& food) { return food.Ingredients.value_or(std::vector<int>()); });

    for (CopyConfig& level : CopyConfigs) {
        level.displayId = std::to_string(level.LevelId % 1000);
        if (level.LevelFailType != 0 && level.FailValue < 1) file.Fail(fmt::format("level {} has no FailValue", level.LevelId));
        if (const char* fault = WhatHasNoEffect(level)) file.Ignore(fmt::format("level {} {}", level.LevelId, fault));
    }
    for (const UnlockRegionConfig& row : UnlockRegionConfigs)
        if (row.LevelRange && row.LevelRange->size() != 2) file.Ignore(fmt::format("regionunlock: {} needs the first and the last level in LevelRange", row.Id));
    CookRegionConfigs = Merged(CookRegionConfigs);
    CheckParts(file, "stove", CookRegionConfigs, &CookRegionConfig::AreaId, [](const CookRegionConfig& stove) {
        return stove.TriggerCooker > 0 ? std::vector{stove.TriggerCooker} : std::vector<int>();
    });
    for (CookRegionConfig& stove : CookRegionConfigs) {
        for (int id : stove.SupplyMaterialList) {
            const FoodConfig* food = GetFoodConfigByFoodId(id);
            if (!food) continue;
            bool composed = food->Ingredients && !food->Ingredients->empty();
            for (int part : composed ? *food->Ingredients : std::vector{id})
                if (!Contains(stove.IngredientsList, part)) stove.IngredientsList.push_back(part);
        }
    }
    for (UpgradeConfig& row : UpgradeConfigs) {
        FillProperty(*this, row, row.Property1Description, row.Property1Value);
        FillProperty(*this, row, row.Property2Description, row.Property2Value);
    }
}

const CopyConfig* MapConfigSet::GetCopyConfig(int levelId) const { return FindRow(CopyConfigs, levelId, &CopyConfig::LevelId); }
const TimelineConfig* MapConfigSet::GetTimeLineConfigByLvId(int levelId) const { return FindRow(TimelineConfigs, levelId, &TimelineConfig::LevelId); }
const FoodConfig* MapConfigSet::GetFoodConfigByFoodId(int foodId) const { return FindRow(FoodConfigs, foodId, &FoodConfig::Id); }
const FormulaConfig* MapConfigSet::GetFormulaConfigById(int id) const { return FindRow(FormulaConfigs, id, &FormulaConfig::Id); }
const UnlockRegionConfig* MapConfigSet::GetUnlockRegionConfigByAreaId(int areaId) const {
    return FindRow(UnlockRegionConfigs, areaId, &UnlockRegionConfig::Id);
}
const UpgradeConfig* MapConfigSet::GetUpConfigs(int id, int level) const {
    return FindRow(UpgradeConfigs, [=](auto& row) { return row.Id == id && row.Level == level; });
}
const FurnitureConfig* MapConfigSet::GetFurnitureById(int id) const { return FindRow(furniture, id, &FurnitureConfig::id); }

MapConfigSet::Rows<CookRegionConfig> MapConfigSet::GetAreaConfigs(int areaId) const {
    return AllRows(CookRegionConfigs, [=](auto& row) { return row.AreaId == areaId; });
}
MapConfigSet::Rows<FoodConfig> MapConfigSet::GetChildrenFoodConfigs() const {
    return AllRows(FoodConfigs, [](auto& row) { return !row.FoodHungPoint.empty(); });
}
MapConfigSet::Rows<FoodConfig> MapConfigSet::GetParentFoodConfigsByChildId(int foodId) const {
    return AllRows(FoodConfigs, [=](auto& row) { return row.Ingredients && Contains(*row.Ingredients, foodId); });
}
MapConfigSet::Rows<FurnitureConfig> MapConfigSet::GetFurnitureByPageId(int pageId) const {
    std::unordered_set<int> seen;
    return AllRows(furniture, [&](auto& row) { return row.pageid == pageId && seen.insert(row.id).second; });
}
MapConfigSet::Rows<FurnitureConfig> MapConfigSet::GetFurnitureByCategory(std::string_view categoryName) const {
    std::unordered_set<int> seen;
    return AllRows(furniture, [&](auto& row) { return row.categoryName == categoryName && seen.insert(row.id).second; });
}
MapConfigSet::Rows<FurnitureConfig> MapConfigSet::GetCategoryFurniture(int furnitureId) const {
    const FurnitureConfig* row = GetFurnitureById(furnitureId);
    return row ? GetFurnitureByCategory(row->categoryName) : Rows<FurnitureConfig>();
}
