// The tables of rewarded videos.
#pragma once

#include "engine/core/Manager.h"

// What is offered to one kind of buyer when he has lost a level. A method has the value at the same place.
struct UserClassConfig {
    int ClassId = 0;
    int UserType = 0;                                        // StoreUIModel::GetClientType
    std::vector<int> BuyChanceMethod, BuyChanceValue;        // another chance
    std::vector<int> BuyTimeMethod, BuyTimeValue;            // more time and guests
    int PreLevelAd = 0;
};

class RewardAdConfigManager : public Manager<RewardAdConfigManager> {
public:
    const UserClassConfig* GetUserClassConfig(int userType);          // null without tables
    const UserClassConfig* GetNextUserClassConfigByid(int classId);   // the last one follows itself
    std::vector<UserClassConfig> UserClassConfigs;                    // by ClassId
};
