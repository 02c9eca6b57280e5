// What the player has improved in each restaurant. Map 0 is the one whose kitchen is in use.
#pragma once

#include "engine/core/Manager.h"

class NewUpgradeManager : public Manager<NewUpgradeManager> {
public:
    void EnterWorld(int worldId);
    void Refresh(int mapId);                                // reads the save again
    int GetLevel(int upgradeId, int mapId = 0) const;       // -1 = the restaurant has no such thing
    int GetTips() const;                                    // more coins for each order
    int GetReputationByMap(int mapId) const;
    int64_t GetLastTime() const;                            // milliseconds until the next delivery; 0 = none is on its way
    bool CanUpgrade(int upgradeId, int mapId) const;        // unlocked, not being delivered, below its highest level
    void SendFacilityIds();                                 // shows them in the restaurant
};
