/*
 * Opens no start window for the level model it is given, and returns null.
 */
#include "game/lobby/StartUIController.h"

StartUIController* StartUIController::Open(std::shared_ptr<LevelModel>) { return nullptr; }
