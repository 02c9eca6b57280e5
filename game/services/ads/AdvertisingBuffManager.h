// The help for a level that was won with videos before it.
#pragma once

#include "engine/core/Manager.h"

// How long something cooks: by or to a value.
struct CookTimeBuff {
    float value = 0, Min = 0;
    bool Reduceto = false;                                   // to it
};

class AdvertisingBuffManager : public Manager<AdvertisingBuffManager> {
public:
    bool ShouldOpenUI() const;                               // it can be offered
    void ClearInfo();
    std::string GetBuffString() const;                       // for analytics

    // 0 = no help
    float GetLevelTime() const;                              // more seconds
    float GetPatienceTime() const;                           // the same for each guest
    float GetCustomer() const;                               // more guests
    float GetFoodPrice(int foodId) const;                    // more coins
    CookTimeBuff GetCookTime(int areaId) const;

    int WatchCount = 0;                                      // videos watched for this level
};
