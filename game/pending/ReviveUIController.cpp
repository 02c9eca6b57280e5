/*
 * Offers no revive: Open returns null for every level.
 */
#include "game/level/windows/ReviveUIController.h"

ReviveUIController* ReviveUIController::Open(LevelCollection&) { return nullptr; }
