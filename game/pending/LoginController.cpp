/*
 * Opens no login window and returns null.
 */
#include "game/lobby/LoginController.h"

LoginController* LoginController::Open() { return nullptr; }
