// What the server says about one activity. Times are milliseconds on its clock.
#pragma once

#include "game/config/activity/EActivityType.h"

#include <cstdint>
#include <string>
#include <vector>

struct ActivityRecord {
    std::string ActivityId;                          // differs for each season
    EActivityType ActivityType{};
    int64_t StartTime = 0, EndTime = 0;
    int64_t RewardEndTime = 0;                       // what was won can be claimed until then
    bool ManualEnd = false;                          // it was ended early
    std::string SubActivityType;                     // ending of its folder's name
    std::string Config;                              // its own tables, as JSON
    std::vector<std::string> ResourcePath;           // the files that it needs: game/downloads/ActivityFile.h
};
