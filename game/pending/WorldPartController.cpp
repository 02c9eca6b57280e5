/*
 * Each of these methods returns at once and leaves the part as it was.
 */
#include "game/world/WorldPartController.h"

void WorldPartController::Refresh() {}

void WorldPartController::PlayUnlock() {}

void WorldPartController::OnBtnEnter() {}

void WorldPartController::OnBtnNextWorld() {}
