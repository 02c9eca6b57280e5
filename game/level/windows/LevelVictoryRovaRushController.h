// A strip with the chef's boxes along the restaurant's levels, whose bar grows by one key after a won level.
#pragma once

#include "engine/core/Component.h"
#include "game/lobby/StageRewardModel.h"

class LevelCollection;

class LevelVictoryRovaRushController : public Component {
public:
    void Check(LevelCollection& level, std::function<void()> done);   // `done` comes when the strip has gone again

    const StageRewardConfig* mNeedGet = nullptr;                      // the box that opens then

private:
    void RefrehPos();
    Routine CheckAnimation(int levelId);
    void Disappear();

    StageRewardModel mModel;
    std::function<void()> mAction;
};
