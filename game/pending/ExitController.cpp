/*
 * Opens no exit window: returns null and does not call the callback.
 */
#include "game/level/windows/ExitController.h"

ExitController* ExitController::Open(LevelCollection&, std::function<void()>) { return nullptr; }
