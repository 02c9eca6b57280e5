/*
 * Entering, leaving, winning and failing change nothing on the map.
 */
#include "game/level/session/MapRootController.h"

void MapRootController::Enter() {}

void MapRootController::Exit() {}

void MapRootController::OnGameWin() {}

void MapRootController::OnGameFail() {}

void MapRootController::OpenVictoryWindow() {}

// Does not scroll, yet calls done so that a caller waiting for the move goes on.
void MapRootController::ScrollTo(float, bool, std::function<void()> done) { if (done) done(); }
