// The points that the player collects along the story, and their rewards.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/Rewards.h"
#include "game/config/StoryTables.h"

class StoryModel : public Manager<StoryModel> {
public:
    void InitConfigs();
    const StoryDataConfig* FindStoryDataConfig(int id) const;   // null when there is none
    static RewardList RewardsOf(const StoryDataConfig& row);
    bool AddStoryPoint(int count);                          // false if `count` is less than 1
    void ResetStoryPoint();

    ::StoryConfigs StoryConfigs;
    std::vector<::StoryConfigs> StoryConfigNews;            // the same rows in groups, each of which ends with one that has a RewardType
};
