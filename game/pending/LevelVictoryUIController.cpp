/*
 * Opens no victory window; the caller gets null.
 */
#include "game/level/windows/LevelVictoryUIController.h"

LevelVictoryUIController* LevelVictoryUIController::Open(LevelCollection&) { return nullptr; }
