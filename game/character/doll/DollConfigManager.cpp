/*
 * Looks up rows in the tables for doll parts, colours, suits and the dress shop. Some single rows
 * come by id from an index, others from a scan by gender, type or name; groups come back as lists
 * of pointers to rows, not copies. Only the default suit has a second choice when nothing matches.
 */
#include "game/character/doll/DollConfigManager.h"

#include "engine/core/Ascii.h"
#include "game/config/GameConfigManager.h"
#include "game/core/FindRow.h"

const PartConfig* DollConfigManager::GetPartConfig(int partId) const { return parts.Get(partId); }

const CorrespondConfig* DollConfigManager::GetCorrespondConfig(int id) const { return placements.Get(id); }

std::vector<const PartConfig*> DollConfigManager::GetSuit(int gender, std::string_view set) const {
    // An empty name matches nothing, so parts that belong to no set are never returned as a suit.
    return AllRows(PartConfigs, [&](const PartConfig& row) { return row.gender == gender && !set.empty() && row.set == set; });
}

std::vector<const PartConfig*> DollConfigManager::GetDefaultSuit(int gender) const {
    auto suit = GetSuit(gender, GameConfigManager::Instance().GlobalConfig.NormalBodyAndDress);
    // The configured name may be empty or have no parts for this gender; both give an empty list
    // and lead to "Normal". The tables therefore need a "Normal" set for each gender.
    return suit.empty() ? GetSuit(gender, "Normal") : suit;   // there must always be one
}

const SkeletonConfig* DollConfigManager::GetSkeletonCfg(int gender) const {
    // Of several rows for one gender the last counts, as in the other lookups with LastRow.
    return LastRow(SkeletonConfigs, [&](const SkeletonConfig& row) { return row.gender == gender; });
}

std::vector<const ExtensionConfig*> DollConfigManager::GetExtensionGroup(int gender) const {
    return AllRows(ExtensionConfigs, [&](const ExtensionConfig& row) { return row.gender == gender; });
}

// ---- Colours

const ColourConfig* DollConfigManager::GetColourConfig(int gender, int colourId) const {
    return LastRow(ColourConfigs, [&](const ColourConfig& row) { return row.gender == gender && row.id == colourId; });
}

std::vector<const ColourConfig*> DollConfigManager::GetColorGroup(int gender, int type) const {
    return AllRows(ColourConfigs, [&](const ColourConfig& row) { return row.gender == gender && row.type == type; });
}

const ColourConfig* DollConfigManager::GetDefaultColour(int gender, int type) const {
    return LastRow(ColourConfigs, [&](const ColourConfig& row) { return row.gender == gender && row.type == type && row.defaultColor > 0; });
}

OrderedMap<int, int> DollConfigManager::GetDefaultColours(int gender) const {
    OrderedMap<int, int> colours;
    // A later default of the same type replaces the earlier one: ids 5 and then 9 for type 2 leave
    // 9, the row that GetDefaultColour picks too. A type without a default is missing from the
    // map.
    for (const ColourConfig& row : ColourConfigs)
        if (row.gender == gender && row.defaultColor > 0) colours[row.type] = row.id;
    return colours;
}

// ---- Suits

const ConflictConfig* DollConfigManager::GetConflict(int gender, int partType) const {
    return LastRow(ConflictConfigs, [&](const ConflictConfig& row) { return row.gender == gender && row.typeId == partType; });
}

const SetConfig* DollConfigManager::GetSetConfig(int suitId) const {
    // If both genders share a setId, this takes the last such row, whichever gender it has; the
    // overload below tells them apart.
    return LastRow(SetConfigs, [&](const SetConfig& row) { return row.setId == suitId; });
}

const SetConfig* DollConfigManager::GetSetConfig(int gender, int suitId) const {
    return LastRow(SetConfigs, [&](const SetConfig& row) { return row.gender == gender && row.setId == suitId; });
}

const SetConfig* DollConfigManager::GetSetNamed(int gender, std::string_view name) const {
    // Case doesn't matter here: "normal" finds a setName "Normal", whereas GetSuit compares its
    // set names exactly.
    return FindRow(SetConfigs, [&](const SetConfig& row) { return row.gender == gender && EqualIgnoringCase(row.setName, name); });
}

// ---- The shop

std::vector<const ShopSetupConfig*> DollConfigManager::GetShopPages(int type) const {
    std::vector<const ShopSetupConfig*> pages = AllRows(ShopSetupConfigs, [&](const ShopSetupConfig& row) { return row.pageType == type; });
    // Pages are shown by id, whatever their order in the table: 3, 1, 2 becomes 1, 2, 3. The sort
    // isn't stable, so pages with equal ids may come in either order.
    std::ranges::sort(pages, {}, &ShopSetupConfig::pageId);
    return pages;
}

const DressShopConfig* DollConfigManager::GetShopDress(int id) const { return goods.Get(id); }

std::vector<const DressShopConfig*> DollConfigManager::GetPageDress(int pageId) const {
    return AllRows(DressShopConfigs, [&](const DressShopConfig& row) { return row.pageId == pageId; });
}
