#include "game/spare/BehaviourEvent.h"

COMPONENT(BehaviourEvent)

void BehaviourEvent::Step() {
    constexpr float moveEpsilon = 0.01f;
    if ((Owner().Local() - lastPos).Length() > moveEpsilon) {
        lastPos = Owner().Local();
        if (!std::exchange(isMoving, true)) OnMoveBegin();
        OnMove();
    } else if (std::exchange(isMoving, false)) {
        OnMoveEnd();
    }
}
