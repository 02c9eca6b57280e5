#pragma once

#include "game/boot/FsmState.h"

// The world map, under the lobby's bars.
class SceneFsmWorld : public FsmState {
public:
    void Enter(SceneParm parm) override;
    void Exit() override;
};
