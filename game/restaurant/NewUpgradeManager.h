// What the player has improved in each restaurant. Map 0 is the one whose kitchen is in use.
#pragma once

#include "engine/core/Manager.h"
#include "game/restaurant/UpgradeEvents.h"

#include <map>

class NewUpgradeShopItemModel;
class NewUpgradeShopModel;
struct UpgradeConfig;

class NewUpgradeManager : public Manager<NewUpgradeManager> {
public:
    NewUpgradeManager();
    ~NewUpgradeManager() override;
    void Init();                                            // called while loading, since the tables or the save may be new
    void Forget();                                          // called for another save: what was delivered is not for its kitchens
    void EnterWorld(int worldId);
    void Refresh(int mapId);                                // reads the save again, and gives what is free or has arrived
    NewUpgradeShopModel& GetModel(int mapId);

    int GetLevel(int upgradeId, int mapId = 0);             // -1: not bought, or there is no such item
    const UpgradeConfig* GetLevelCfg(int upgradeId, int level, int mapId = 0);   // null when there is none
    int GetTips();                                          // what upgrades add to the highest tip for an order
    int GetReputationByMap(int mapId);
    int64_t GetLastTime();                                  // milliseconds until the next delivery; 0 = none is on its way
    bool CanUpgrade(int upgradeId, int mapId);              // unlocked, not being delivered, below its highest level
    void SendFacilityIds();                                 // shows the furniture from upgrades in the restaurant
    void AddNeedUpAni(const NewUpgradeShopItemModel& item); // `item` was delivered: the restaurant will show it

private:
    void Step() override;

    std::map<int, std::unique_ptr<NewUpgradeShopModel>> newUpgradeShopModelDict;
    std::map<int, std::vector<NeedUpAnim>> unseen;          // by restaurant: deliveries to show once there is a model
    float elapsed = 0;                                      // seconds since the last look for deliveries
};

namespace CommonUtils {

int GetRecommendCookerId(int mapId);                        // the item that the shop suggests; 0 = none
std::vector<int> GetCanLevelUpCookers(int mapId, int worldId);   // the items on sale that the player can pay for now

}  // namespace CommonUtils
