// The tables of an activity with an album. Each such activity has its own object.
#pragma once

#include "game/config/activity/ActivityConfigManagerInterface.h"
#include "game/config/activity/ServerTables.h"

class ActivityConfigManager : public ServerTables<HolidayTables>, public ActivityConfigManagerInterface {
public:
    bool InitConfigs(const std::string& configJson) override { return ReplaceTables("ActivityConfigManager", configJson); }
    // Keeps only rows that belong to one row of ActivityConfigs.
    void CheckAndSetAllConfigs(int activityConfigId);

    const std::vector<ActivityNPCList>& NPCNames() const override { return _npcNames; }
    ::CurrencyType CurrencyType() const override { return ::CurrencyType::None; }
    const ActivityLevelProbability* GetActivityLevelProbabilityConfig(int levelId) const override {
        return GetActivityLevelProbabilityConfigById(levelId);
    }
};
