/*
 * Init passes control to DemoKitchen::Open and reads neither argument. Refreshing and scrolling do
 * nothing, and Part returns null for each index.
 */
#include "game/world/WorldController.h"

#include "game/demo/DemoKitchen.h"

void WorldController::Init(WorldModel&, const EnterWorldParm&) { DemoKitchen::Open(); }

void WorldController::Refresh() {}

void WorldController::ScrollToMap(int) {}

void WorldController::ScrollToLevel(int, bool) {}

Routine WorldController::FindNextLevel() { co_return; }

WorldPartController* WorldController::Part(int) const { return nullptr; }
