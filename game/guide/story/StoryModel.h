// The points along the story.
#pragma once

#include "engine/core/Manager.h"

class StoryModel : public Manager<StoryModel> {
public:
    void InitConfigs();
};
