// All that can be improved in one restaurant, and what was delivered there and still waits to be shown.
#pragma once

#include "game/restaurant/NewUpgradeShopItemModel.h"
#include "game/restaurant/UpgradeEvents.h"

#include <memory>

struct MapConfigSet;

class NewUpgradeShopModel {
public:
    explicit NewUpgradeShopModel(int mapId) : MapId(mapId) {}
    void Init();
    void Refresh();
    NewUpgradeShopItemModel* Find(int id);           // as the save has it now; null when there is no such item
    const std::vector<std::unique_ptr<NewUpgradeShopItemModel>>& Items();   // all, as the save has them now
    int GetReputation();
    int GetTips();                                   // what upgrades add to the highest tip for an order
    int64_t GetLastTime();                           // milliseconds until the next delivery; 0 = none is on its way
    std::vector<int> FacilityIds();                  // the furniture that upgrades have brought

    void AddNeedUpAni(const NewUpgradeShopItemModel& item);
    void AddNeedUpAni(const std::vector<NeedUpAnim>& unseen);   // what came earlier and was not shown
    const std::vector<NeedUpAnim>& Arrived() const { return arrived; }
    void AddUpdateCheck();                           // what has arrived is shown when the lobby has time for it; before a level, at once
    void ShowAtOnce();                               // called when a level begins: the player must cook with what they have bought

    int MapId;
    std::vector<std::unique_ptr<NewUpgradeShopItemModel>> ShopItemList;   // the lowest priority first

private:
    struct Delivery {
        int mapId;
        std::vector<NeedUpAnim> items;
        mutable bool shown = false;
    };
    static void Present(const Delivery& delivery);
    static void Unpack(std::shared_ptr<const Delivery> delivery);
    static void ScrollToAndShow(std::shared_ptr<const Delivery> delivery);
    static bool IsElsewhere(const Delivery& delivery);

    std::shared_ptr<const MapConfigSet> tables;      // keeps the rows alive
    std::vector<NeedUpAnim> arrived;
    std::vector<std::weak_ptr<const Delivery>> waiting;   // until the lobby has time
};
