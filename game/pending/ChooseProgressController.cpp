#include "game/lobby/ChooseProgressController.h"

ChooseProgressController* ChooseProgressController::Open(const Profile&) { return nullptr; }

bool ChooseProgressController::IsOpenWindow() { return false; }
