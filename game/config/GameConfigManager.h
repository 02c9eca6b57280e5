// The tables of the game, from "Configs/CommonConfig/game". They are read before anything needs them, and again when new remote ones
// have arrived.
//
// A new table needs a file in content/Export/Configs/CommonConfig/game.table, and with the others of its kind (ItemTables.h ...) a struct
// for its rows, a member and a line in Read. GameContentTest checks the texts and rewards that its rows name.
#pragma once

#include "game/config/BonusTables.h"
#include "game/config/ConfigManager.h"
#include "game/config/GlobalConfig.h"
#include "game/config/GuideTables.h"
#include "game/config/LevelTables.h"
#include "game/config/OfferTables.h"
#include "game/config/RoundRegion.h"

struct GameTables : ItemTables, OfferTables, LevelTables, BonusTables, GuideTables {
    ::GlobalConfig GlobalConfig;
    void Read(TableReader& file);
};

class GameConfigManager : public ConfigManager<GameConfigManager, GameTables> {
public:
    GameConfigManager();
    ~GameConfigManager() override;
    static void InitConfigs();                                     // also reads the list of banned words

    // ---- The first row that matches; null if there is none.
    const ShopConfig* GetShopConfig(int id) const;                 // logs an error if there is none
    const ShopConfig* GetRemoveAdConfig() const;
    const RewardsConfig* GetReward(int id) const;                  // 200: the coins of the highest unlocked world
    const RewardsConfig* GetRewardByName(std::string name) const;  // "coin": the same
    const MapConfig* GetMapconfig(int mapid) const;
    const UtilityItemStore* GetUtilityItem(int store_id) const;
    int GetUtilityIdbyRewardId(int rewardid) const;                // where it is sold; 0 if nowhere
    const UtilityExchange* GetUtilityExchange(int exchange_id) const;
    const GoaldataConfig* GetGoaldataConfig(GoalKind kind, int id) const;

    // The people in a restaurant's dining hall, by name.
    OrderedMap<std::string, const NPCAttrConfig*> GetNPCAttrConfigs(int worldId, int mapId) const;

    // ---- See RoundRegion.
    Range GetRoundRange(int roundId) const { return RoundRegions.GetRange(roundId); }
    int GetRoundIdFromLevelId(int lvlId) const { return RoundRegions.GetRoundIdFromLevel(lvlId); }
    Range GetRangeAndIdFromLevel(int lvlId, int& roundId) const { return RoundRegions.GetRangeAndIdFromLevel(lvlId, roundId); }

    // Set by the developers' menu, kept in the save.
    static std::string ConfigScheme();
    static void SetConfigScheme(std::string_view value);
};
