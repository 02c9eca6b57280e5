#pragma once

#include "game/boot/FsmState.h"

// The home of an event that has levels of its own and fills a whole scene: ActivityLevelInterface::HasScene.
class SceneFsmActivity : public FsmState {
public:
    void Enter(SceneParm parm) override;
    void Exit() override;
};
