#include "game/config/WorldConfigManager.h"

#include "game/core/FindRow.h"
#include "game/save/StorageCook.h"

#include <unordered_set>

COLUMNS(WorldMapConfig, MapId, MapMusic, VavorevMusic, BGMUpgrade, Priority, UpgradeImage, MapUnlockImage, ExtraJobImage, VictoryDishes,
        CoinGemExchangeRate, AccelerateFactor, DishPriceMultiplier, LikePriceMultiplier, ComboValue, BasicTips, OrderFlipX,
        OrderMarginX, UnlockBonusType, UnlockBonusAmount, CustomerBlackList)
COLUMNS(WorldConfig, WorldId, WorldName, InitiallyUnlocked, Debug, MaxLevelAmount, LevelTopCoinImage, UpgradeCoinIconImage,
        ComboCoinIconImage, ExchangeCoinIconImage, VictoryCoinIconImage, VictoryDoubleCoinIconImage, LoadingTopColor,
        LoadingBottomColor, UnlockImage, NewWorldEntranceBg, NewWorldEntranceBarCode, WorldBGM, PayEffect, FlyCoinEffect,
        Sublevel1Rewards, Sublevel2Rewards, Sublevel3Rewards)

const WorldMapConfig* WorldConfig::GetMap(int mapId) const { return FindRow(MapConfigs, mapId, &WorldMapConfig::MapId); }

void WorldTables::Read(TableReader& file) {
    file.Table("worlds", WorldConfigs);
    std::unordered_set<int> worlds, maps;
    for (WorldConfig& world : WorldConfigs) {
        if (!worlds.insert(world.WorldId).second) file.Fail(fmt::format("two worlds have the WorldId {}", world.WorldId));
        file.Table(fmt::format("world{}", world.WorldId), world.MapConfigs);
        for (const WorldMapConfig& map : world.MapConfigs) {
            if (!maps.insert(map.MapId).second) file.Fail(fmt::format("two restaurants have the MapId {}", map.MapId));
            if (map.CoinGemExchangeRate < 1 || map.AccelerateFactor < 1)
                file.Fail(fmt::format("restaurant {} needs CoinGemExchangeRate and AccelerateFactor above 0", map.MapId));
            if (std::abs(int64_t{map.BasicTips}) > 1'000'000) file.Fail(fmt::format("restaurant {} has BasicTips beyond 1000000", map.MapId));
        }
    }
}

const WorldConfig* WorldConfigManager::GetWorldConfig(int worldId) const {
    return FindRow(WorldConfigs, worldId, &WorldConfig::WorldId);
}

const WorldMapConfig* WorldConfigManager::GetWorldMapConfig(int mapId) const {
    for (const WorldConfig& world : WorldConfigs)
        if (const WorldMapConfig* map = world.GetMap(mapId)) return map;
    return nullptr;
}

int WorldConfigManager::GetLastMapID(int worldId) const {
    const WorldConfig* world = GetWorldConfig(worldId);
    return world && !world->MapConfigs.empty() ? world->MapConfigs.back().MapId : 0;
}

// The save may come from a newer version with more worlds.
int WorldConfigManager::WorldIdMax() const {
    constexpr int holiday = 99;                  // the holiday kitchen's world, which isn't unlocked
    int highest = 1;
    for (const WorldConfig& world : WorldConfigs)
        if (world.WorldId < holiday && world.WorldId <= PlayerSave().MaxWorld) highest = std::max(highest, world.WorldId);
    return highest;
}
