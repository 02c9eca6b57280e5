// The window of the older upgrade shop, a scene of its own: each machine, tray and food lies in its place, with its price. A restaurant has
// this shop if there is a window "Map<n>/UpgradeCooker", made from Common/UpgradeCooker; then all buttons for upgrades open it.
#pragma once

#include "game/restaurant/oldupgrades/UpgradeShopModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/UpgradeCookerItemView.h"
#include "views/UpgradeCookerView.h"

class UpgradeCookerController : public WindowOf<UpgradeCookerView> {
public:
    static bool HasShop(int mapId);
    // `levelId`: the level that the player was about to play, and returns to. False if this restaurant has no such shop.
    static bool Open(int mapId, int levelId);
    void Init(int mapId, int levelId);
    void Close() override;

private:
    struct Cell {
        UpgradeCookerItemView view;
        UpgradeShopItemModel* item;
    };
    void MakeCell(UpgradeShopItemModel& item, Node& place);
    void Refresh(const Cell& cell);
    void ShowRecommended();
    void Unpack(const Cell& cell);                   // it can be bought now: its box opens
    void OnClick(UpgradeShopItemModel& item);
    Routine StartGuider();

    std::unique_ptr<UpgradeShopModel> upgradeShopModel;
    std::vector<Cell> allItems;
    int levelJumpTo = -1;
};
