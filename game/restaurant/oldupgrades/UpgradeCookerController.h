// The window of the older upgrade shop, a scene of its own: each machine, tray and food lies in its place, with its price. A
// restaurant that has "Map<n>/UpgradeCooker", made from Common/UpgradeCooker, has this shop, and then all doors lead here.
#pragma once

#include "game/restaurant/oldupgrades/UpgradeShopModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/UpgradeCookerItemView.h"
#include "views/UpgradeCookerView.h"

class UpgradeCookerController : public WindowOf<UpgradeCookerView> {
public:
    static bool Stands(int mapId);
    // `levelId`: what the player was about to play; he comes back to it. False: this restaurant has no such shop.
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

    std::unique_ptr<UpgradeShopModel> TheUpgradeShopModel;
    std::vector<Cell> AllItems;
    int LevelJumpTo = -1;
};
