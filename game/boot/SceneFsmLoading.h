#pragma once

#include "game/boot/FsmState.h"

// The loading screen between two scenes. LoadingController prepares the target and enters it.
class SceneFsmLoading : public FsmState {
public:
    SceneFsmLoading();
    void Enter(SceneParm target) override;
    void Exit() override;
};
