#pragma once

#include "game/boot/FsmState.h"

// The home of an event with levels of its own that fills a scene: ActivityLevelInterface::HasScene.
class SceneFsmActivity : public FsmState {
public:
    void Enter(SceneParm parm) override;
    void Exit() override;
};
