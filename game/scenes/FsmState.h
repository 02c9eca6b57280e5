// A scene of the game: entered when the loading screen closes, left when the next one opens. One object of each kind lives for
// the whole run. Its source file registers it with SceneFsm:
//
//     SCENE(World, SceneFsmWorld)
#pragma once

#include "engine/core/Geometry.h"
#include "game/scenes/SceneParms.h"

#include <optional>

class FsmState {
public:
    virtual ~FsmState() = default;

    virtual void Enter(SceneParm parm) = 0;
    virtual void Update(float /*seconds*/) {}   // each frame while the player is in the scene
    virtual void Exit() {}
    virtual std::optional<Vec2> Focus() const { return {}; }   // the pixel around which the wipe opens; none: the screen's middle
    virtual bool IsCooking() const { return false; }           // windows have to wait: see SceneFsm
};
