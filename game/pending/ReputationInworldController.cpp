/*
 * Hides every direct child of its node; Init ignores its argument and just refreshes.
 */
#include "game/world/ReputationInworldController.h"

#include "engine/core/Node.h"

void ReputationInworldController::Init(int) { Refresh(); }

void ReputationInworldController::Refresh() {
    for (Node* child : Owner().Children()) child->SetActive(false);
}
