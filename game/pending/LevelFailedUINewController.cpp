/*
 * Opens no failure window and returns null whatever the level.
 */
#include "game/level/windows/LevelFailedUINewController.h"

LevelFailedUINewController* LevelFailedUINewController::Open(LevelCollection&) { return nullptr; }
