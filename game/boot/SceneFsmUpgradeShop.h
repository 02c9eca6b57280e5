#pragma once

#include "game/boot/FsmState.h"

// The older upgrade shop, a scene of its own.
class SceneFsmUpgradeShop : public FsmState {
public:
    void Enter(SceneParm parm) override;
    void Exit() override;
};
