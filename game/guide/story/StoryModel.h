// The points along the story, and what they bring.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/StoryTables.h"

class StoryModel : public Manager<StoryModel> {
public:
    void InitConfigs();
    const StoryDataConfig* FindStoryDataConfig(int id) const;   // null when there is none
    bool AddStoryPoint(int count);                          // false when that is none
    void ResetStoryPoint();

    ::StoryConfigs StoryConfigs;
    std::vector<::StoryConfigs> StoryConfigNews;            // its rows in groups; the last of each has a RewardType
};
