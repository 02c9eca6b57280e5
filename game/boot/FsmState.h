// A scene of the game, from the moment in which the loading screen goes to that in which it comes back. There is one object of
// each kind for the whole run.
#pragma once

#include "game/boot/SceneParms.h"

class FsmState {
public:
    virtual ~FsmState() = default;

    virtual void Enter(SceneParm parm) = 0;
    virtual void Update(float /*seconds*/) {}   // each frame while the player is there
    virtual void Exit() {}
};
