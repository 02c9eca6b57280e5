#pragma once

#include "game/boot/FsmState.h"

// The title.
class SceneFsmLogin : public FsmState {
public:
    void Enter(SceneParm parm) override;
    void Exit() override;
};
