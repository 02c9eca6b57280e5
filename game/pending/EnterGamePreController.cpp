#include "game/level/windows/EnterGamePreController.h"

void EnterGamePreController::Play(std::shared_ptr<LevelCollection>, bool) {}
