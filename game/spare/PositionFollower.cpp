#include "game/spare/PositionFollower.h"

#include "engine/core/Node.h"

COMPONENT(PositionFollower)
COLUMNS(PositionFollower, reference)

void PositionFollower::Step() {
    if (reference) Owner().SetWorld(reference->World());
}
