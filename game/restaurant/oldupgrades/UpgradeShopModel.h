// The older upgrade shop of a restaurant's kitchen: a step is paid for and there at once, and diamonds make up for missing coins. A
// restaurant has it in place of the newer one when its folder holds the window "UpgradeCooker": see UpgradeCookerController.h.
#pragma once

#include "game/restaurant/NewUpgradeShopItemModel.h"

#include <memory>
#include <string>

struct MapConfigSet;

class UpgradeShopItemModel {
public:
    UpgradeShopItemModel(std::vector<const UpgradeConfig*> steps, int mapId);   // the place of each is its level
    void Refresh();                                  // as the save has it
    bool IsComplete() const { return Level >= MaxLevel; }
    bool Upgrade(int coins, int diamonds);           // pays, and it is there; false: the player has less than that
    void SaveLevel(int level);
    void SaveIntroduced();                           // the player has seen that it can be bought now

    int ID = 0, Mapid = 0, Level = 0, MaxLevel = 0;
    int CastCoin = 0;                                // price of the next step
    int UnlockLevelId = 0;                           // the level that opens it when it is won
    UpgradeShopItemState ItemState = UpgradeShopItemState::Locked;   // WillUnlock: open, and the player has not seen that yet
    const UpgradeConfig* StaticData = nullptr;       // this step

private:
    std::vector<const UpgradeConfig*> LevelConfigs;
};

enum class UpgradeButtonType { Upgrade, FindCoin, WatchAndFind };

// What the next step changes, and how it can be paid. Where a number does not apply its "Up" is false.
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
