/*
 * Shows no target window; done has already run when the caller receives null.
 */
#include "game/level/windows/GameTargetShowUIController.h"

GameTargetShowUIController* GameTargetShowUIController::Open(LevelCollection&, std::function<void()> done) {
    if (done) done();
    return nullptr;
}
