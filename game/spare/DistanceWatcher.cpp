/*
 * Compares world positions in Step, so the two nodes may have different parents; a missing
 * `reference` counts as having come close.
 */
#include "game/spare/DistanceWatcher.h"

#include "engine/core/Node.h"

COMPONENT(DistanceWatcher)
COLUMNS(DistanceWatcher, reference)

void DistanceWatcher::Step() {
    constexpr float close = 1.41421f;   // world units
    if (!reference || (reference->World() - Owner().World()).Length() < close) Owner().SetActive(false);
}
