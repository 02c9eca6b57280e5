// The strip with the chef's boxes: how far the player is on the way to them, and a bubble with the contents of each. It is hidden in
// restaurants without boxes.
#pragma once

#include "engine/core/Component.h"
#include "game/level/windows/StageRewardModel.h"
#include "views/RovaSprintGroupView.h"

class RovaSprintGroupController : public Component {
public:
    void Init(int mapId);                            // with the player's progress there
    void Init(int mapId, int levelId);               // with the progress of a player at this level
    void Advance(float seconds);                     // moves the bar on by one level

private:
    float ProgressAt(int levelId) const;             // as a part of the way to the last box shown
    void AddBox(const StageRewardConfig& box);

    RovaSprintGroupView view;
    StageRewardModel model;
    int shownLevelId = 0;                            // the level that the bar shows
};
