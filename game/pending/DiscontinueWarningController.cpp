#include "game/activity/DiscontinueWarningController.h"

bool DiscontinueWarningController::Open(LevelCollection&, std::function<void()>, std::function<void()>, bool) { return false; }
