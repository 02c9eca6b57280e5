/*
 * Check answers false for every level, so no plot progress is announced.
 */
#include "game/guide/story/PlotProgressUINewController.h"

bool PlotProgressUINewController::Check(LevelCollection&) { return false; }
