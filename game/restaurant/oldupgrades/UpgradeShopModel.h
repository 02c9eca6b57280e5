// The older upgrade shop of a restaurant's kitchen: what is paid for comes at once, and diamonds make up for missing coins. It replaces the
// newer shop if the restaurant's folder contains the window "UpgradeCooker": see UpgradeCookerController.h.
#pragma once

#include "game/restaurant/NewUpgradeShopItemModel.h"

#include <memory>
#include <string>

struct MapConfigSet;

class UpgradeShopItemModel {
public:
    UpgradeShopItemModel(std::vector<const UpgradeConfig*> steps, int mapId);   // by level, from 0
    void Refresh();                                  // reads the save
    bool IsComplete() const { return Level >= MaxLevel; }
    bool Upgrade(int coins, int diamonds);           // pays for the next step, given at once; false if there is none, or too little money
    void SaveLevel(int level);
    void SaveIntroduced();                           // when the player has seen that it can be bought now

    int ID = 0, Mapid = 0, Level = 0, MaxLevel = 0;
    int CastCoin = 0;                                // price of the next step
    int UnlockLevelId = 0;                           // the level that must be won to unlock it
    UpgradeShopItemState ItemState = UpgradeShopItemState::Locked;   // WillUnlock: unlocked, but the player has not seen that yet
    const UpgradeConfig* StaticData = nullptr;       // the present step

private:
    std::vector<const UpgradeConfig*> levelConfigs;
};

enum class UpgradeButtonType { Upgrade, FindCoin, WatchAndFind };

// What the next step changes, and how it can be paid. If a number does not apply, its "Up" is false.
struct UpgradeDetailModel {
    UpgradeDetailModel(UpgradeShopItemModel& item, const MapConfigSet& tables);

    UpgradeShopItemModel* TheItemModel;
    bool UpCoin = false, UpTime = false, UpTrench = false;   // what its food brings, how long it cooks, how many places it has
    int CoinFrom = 0, CoinTo = 0, TimeFrom = 0, TimeTo = 0, TrenchFrom = 0, TrenchTo = 0;
    int UseCoin = 0, UseDiamond = 0;                 // diamonds for the coins that are missing
    UpgradeButtonType ButtonType = UpgradeButtonType::Upgrade;
};

class UpgradeShopModel {
public:
    explicit UpgradeShopModel(int mapId);
    UpgradeShopItemModel* Find(int id);
    UpgradeShopItemModel* Recommended();             // null when there is none

    static bool IsAll3Star(int mapId);               // nothing is left to be bought
    static bool HasNewItem(int mapId);               // something can be bought that the player has not seen yet

    int MapId;
    std::shared_ptr<const MapConfigSet> Tables;
    std::vector<std::unique_ptr<UpgradeShopItemModel>> ShopItemList;   // in the order of the shop
};
