// A scene of the game: entered when the loading screen closes, left when the next one opens. One object of each kind lives for
// the whole run.
#pragma once

#include "game/boot/SceneParms.h"

class FsmState {
public:
    virtual ~FsmState() = default;

    virtual void Enter(SceneParm parm) = 0;
    virtual void Update(float /*seconds*/) {}   // each frame while the player is in the scene
    virtual void Exit() {}
};
