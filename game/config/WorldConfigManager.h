// The worlds and their restaurants.
#pragma once

#include "game/config/ConfigManager.h"

struct WorldMapConfig {                          // a restaurant of a world
    int MapId = 0;
    std::string MapMusic, VavorevMusic, BGMUpgrade;   // folder, and the hall's track in it; track for levels; the upgrade shop's, or empty
    int Priority = 0;                            // not used
    std::string MapUnlockImage;
    std::string UpgradeImage, ExtraJobImage;     // not used; sprite of "WorldCommon", on a level that is offered once more
    std::vector<std::string> VictoryDishes;      // sprites of its dishes, for the table after a win: from the left, then from the right
    int CoinGemExchangeRate = 1;                 // coins that a diamond is worth
    int AccelerateFactor = 1;                    // seconds that a diamond saves in a delivery's last hour; twice as many before it
    int DishPriceMultiplier = 0, LikePriceMultiplier = 0;   // not used
    std::vector<int> ComboValue;                 // coins for a combo of 1, 2, ...; none for longer ones
    int BasicTips = 0;
    bool OrderFlipX = false;                     // not used
    int OrderMarginX = 0;                        // not used
    std::vector<int> UnlockBonusType, UnlockBonusAmount;   // not used
    std::string CustomerBlackList;               // guests who don't come here, separated by "#"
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
    std::string UpgradeCoinIconImage;            // not used: shops show the coin's reward icon
    std::string UnlockImage, NewWorldEntranceBg, NewWorldEntranceBarCode;   // not used
    std::string WorldBGM;
    std::string PayEffect, FlyCoinEffect;        // below "UI/Effect/"
    std::string Sublevel1Rewards, Sublevel2Rewards, Sublevel3Rewards;   // for one, two and three stars in all levels: "101,5#201,100"
    ColumnList Columns() const;

    std::vector<WorldMapConfig> MapConfigs;      // in the order in which they open
    const WorldMapConfig* GetMap(int mapId) const;
};

struct WorldTables {
    std::vector<WorldConfig> WorldConfigs;       // in table order
    void Read(TableReader& file);
};

class WorldConfigManager : public ConfigManager<WorldConfigManager, WorldTables> {
public:
    static void InitConfigs() { Load("Configs/WorldConfig/world", "world"); }

    // Null if there is none. Events' restaurants belong to no world: see game/level/events/ActivityRestaurant.h.
    const WorldConfig* GetWorldConfig(int worldId) const;
    const WorldMapConfig* GetWorldMapConfig(int mapId) const;
    int GetLastMapID(int worldId) const;         // the restaurant that opens last; 0 if there is none
    int WorldIdMax() const;                      // the highest world that the player has unlocked
};
