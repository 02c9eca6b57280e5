// The worlds and their restaurants.
#pragma once

#include "game/config/ConfigManager.h"

struct WorldMapConfig {                          // a restaurant of a world
    int MapId = 0;
    std::string MapMusic, VavorevMusic, BGMUpgrade;   // folder; the track of a level in it; the upgrade shop's, or empty
    int Priority = 0;
    std::string MapUnlockImage;
    std::string UpgradeImage, ExtraJobImage;     // not used
    std::vector<std::string> VictoryDishes;      // sprites of what it serves, for the table after a won level: from the left, then from the right
    int CoinGemExchangeRate = 1;                 // coins that a diamond stands for
    int AccelerateFactor = 1;                    // what the price of a quick delivery is divided by
    int DishPriceMultiplier = 0, LikePriceMultiplier = 0;   // not used
    std::vector<int> ComboValue;                 // coins for a combo of 1, 2, ...; nothing beyond
    int BasicTips = 0;
    bool OrderFlipX = false;                     // not used
    int OrderMarginX = 0;                        // not used
    std::vector<int> UnlockBonusType, UnlockBonusAmount;   // not used
    std::string CustomerBlackList;               // guests who don't come here, with "#" between them
    ColumnList Columns() const;
};

struct WorldConfig {
    int WorldId = 0;
    std::string WorldName;                       // text key
    int InitiallyUnlocked = 0, Debug = 0;        // not used
    int MaxLevelAmount = 0;                      // levels in all
    // Sprites of "UICommon/UICommon".
    std::string LevelTopCoinImage, ComboCoinIconImage, ExchangeCoinIconImage, VictoryCoinIconImage, VictoryDoubleCoinIconImage;
    std::string LoadingTopColor, LoadingBottomColor;
    std::string UpgradeCoinIconImage;            // not used: shops show the coin as a reward looks
    std::string UnlockImage, NewWorldEntranceBg, NewWorldEntranceBarCode;   // not used
    std::string WorldBGM;
    std::string PayEffect, FlyCoinEffect;        // below "UI/Effect/"
    std::string Sublevel1Rewards, Sublevel2Rewards, Sublevel3Rewards;   // of its three stars: "101,5#201,100"
    ColumnList Columns() const;

    std::vector<WorldMapConfig> MapConfigs;      // in the order in which they open
    const WorldMapConfig* GetMap(int mapId) const;
};

struct WorldTables {
    std::vector<WorldConfig> WorldConfigs;       // in their order
    void Read(TableReader& file);
};

class WorldConfigManager : public ConfigManager<WorldConfigManager, WorldTables> {
public:
    static void InitConfigs() { Load("Configs/WorldConfig/world", "world"); }

    // Null when there is none. The restaurants of events belong to no world: game/activity/framework/ActivityRestaurant.h.
    const WorldConfig* GetWorldConfig(int worldId) const;
    const WorldMapConfig* GetWorldMapConfig(int mapId) const;
    int GetLastMapID(int worldId) const;         // the restaurant that opens last; 0 when there is none
};
