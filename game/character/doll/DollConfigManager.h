// The tables of clothes. For unknown ids they return null or an empty list. Lists are in the order of the tables, pages by id.
#pragma once

#include "game/config/ConfigManager.h"
#include "game/config/DollTables.h"

class DollConfigManager : public ConfigManager<DollConfigManager, DollTables> {
public:
    static void InitConfig() { Load("Configs/DollConfig/doll", "doll"); }

    const PartConfig* GetPartConfig(int partId) const;
    const CorrespondConfig* GetCorrespondConfig(int id) const;
    std::vector<const PartConfig*> GetSuit(int gender, std::string_view set) const;
    std::vector<const PartConfig*> GetDefaultSuit(int gender) const;              // what everybody has from the beginning
    const SkeletonConfig* GetSkeletonCfg(int gender) const;
    std::vector<const ExtensionConfig*> GetExtensionGroup(int gender) const;

    const ColourConfig* GetColourConfig(int gender, int colourId) const;
    std::vector<const ColourConfig*> GetColorGroup(int gender, int type) const;
    const ColourConfig* GetDefaultColour(int gender, int type) const;
    OrderedMap<int, int> GetDefaultColours(int gender) const;                     // by type: the colour's id

    const ConflictConfig* GetConflict(int gender, int partType) const;
    const SetConfig* GetSetConfig(int suitId) const;                              // of any gender
    const SetConfig* GetSetConfig(int gender, int suitId) const;
    const SetConfig* GetSetNamed(int gender, std::string_view name) const;        // ignores upper and lower case

    std::vector<const ShopSetupConfig*> GetShopPages(int type) const;
    const DressShopConfig* GetShopDress(int id) const;                            // of a part or a suit
    std::vector<const DressShopConfig*> GetPageDress(int pageId) const;
};
inline const DollConfigManager& Wardrobe() { return DollConfigManager::Instance(); }
