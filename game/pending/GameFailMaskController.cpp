/*
 * Shows no mask, and runs done before the null return so the flow after a failure goes on.
 */
#include "game/level/windows/GameFailMaskController.h"

GameFailMaskController* GameFailMaskController::Open(LevelCollection&, std::function<void()> done) {
    if (done) done();
    return nullptr;
}
