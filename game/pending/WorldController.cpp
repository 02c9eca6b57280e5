#include "game/world/WorldController.h"

void WorldController::Init(WorldModel&, const EnterWorldParm&) {}

void WorldController::Refresh() {}

void WorldController::ScrollToMap(int) {}

void WorldController::ScrollToLevel(int, bool) {}

Routine WorldController::FindNextLevel() { co_return; }

WorldPartController* WorldController::Part(int) const { return nullptr; }
