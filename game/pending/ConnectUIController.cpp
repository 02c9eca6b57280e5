#include "game/lobby/ConnectUIController.h"

ConnectUIController* ConnectUIController::Open(bool) { return nullptr; }
