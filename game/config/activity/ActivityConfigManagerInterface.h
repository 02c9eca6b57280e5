// What levels need to know of an activity for which guests leave things, whichever it is.
#pragma once

#include "game/config/activity/HolidayTables.h"

class LevelCollection;

class ActivityConfigManagerInterface {
public:
    virtual ~ActivityConfigManagerInterface() = default;

    // The text that came with the activity. False, after a log line, when it cannot be used: then what was there stays.
    virtual bool InitConfigs(const std::string& configJson) = 0;
    virtual const std::vector<ActivityNPCList>& NPCNames() const = 0;
    virtual ::CurrencyType CurrencyType() const = 0;
    virtual const ActivityLevelProbability* GetActivityLevelProbabilityConfig(const LevelCollection& lc) const = 0;   // null: none come
};
