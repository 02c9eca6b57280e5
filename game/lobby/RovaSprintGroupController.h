// The strip with the chef's boxes: how far the player is on the way to them, and a bubble that tells what each holds. Without
// boxes there is no strip.
#pragma once

#include "engine/core/Component.h"
#include "game/lobby/StageRewardModel.h"
#include "views/RovaSprintGroupView.h"

class RovaSprintGroupController : public Component {
public:
    void Init(int mapId);                            // as far as the player is there now

private:
    void AddBox(const StageRewardConfig& box, float part);

    RovaSprintGroupView view;
    StageRewardModel model;
    int mLevelid = 0;                                // the next one to play
};
