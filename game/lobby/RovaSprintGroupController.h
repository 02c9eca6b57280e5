// The strip with the chef's boxes: how far the player is on the way to them, and a bubble that tells what each holds. Without
// boxes there is no strip.
#pragma once

#include "engine/core/Component.h"
#include "game/lobby/StageRewardModel.h"
#include "views/RovaSprintGroupView.h"

class RovaSprintGroupController : public Component {
public:
    void Init(int mapId);                            // as far as the player is there now
    void Init(int mapId, int levelId);               // as far as this level
    void Advance(float seconds);                     // by one level

private:
    float PartOf(int levelId) const;                 // of the way to the last box that is shown
    void AddBox(const StageRewardConfig& box);

    RovaSprintGroupView view;
    StageRewardModel model;
    int mLevelid = 0;                                // how far the bar is
};
