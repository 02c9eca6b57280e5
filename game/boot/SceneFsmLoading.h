#pragma once

#include "game/boot/FsmState.h"

// The way from one scene to the next: LoadingController prepares the one that is told here, and enters it.
class SceneFsmLoading : public FsmState {
public:
    SceneFsmLoading();
    void Enter(SceneParm target) override;
    void Exit() override;
};
