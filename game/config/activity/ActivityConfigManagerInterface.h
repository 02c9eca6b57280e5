// What levels need to know about any activity in which guests leave things to collect.
#pragma once

#include "game/config/activity/HolidayTables.h"

class ActivityConfigManagerInterface {
public:
    virtual ~ActivityConfigManagerInterface() = default;

    // Reads the text that came with the activity. If it can't be used, this logs it, keeps the old tables and returns false.
    virtual bool InitConfigs(const std::string& configJson) = 0;
    virtual const std::vector<ActivityNPCList>& NPCNames() const = 0;
    virtual ::CurrencyType CurrencyType() const = 0;
    // Null if guests leave nothing in this level: one of the activity's own, or else an ordinary one.
    virtual const ActivityLevelProbability* GetActivityLevelProbabilityConfig(int levelId) const = 0;
};
