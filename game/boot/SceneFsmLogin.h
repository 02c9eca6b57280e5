#pragma once

#include "game/boot/FsmState.h"

// The title screen, where the player logs in.
class SceneFsmLogin : public FsmState {
public:
    void Enter(SceneParm parm) override;
    void Exit() override;
};
