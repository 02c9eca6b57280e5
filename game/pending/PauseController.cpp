/*
 * Opens no pause window and returns null; the level is left untouched.
 */
#include "game/level/windows/PauseController.h"

PauseController* PauseController::Open(LevelCollection&) { return nullptr; }
