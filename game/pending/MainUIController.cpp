/*
 * Leaves the main screen as it stands: delayed setup, refreshes, rotation and head updates have no
 * effect, so their order does not matter.
 */
#include "game/lobby/MainUIController.h"

void MainUIController::FinishDelayInit() {}

void MainUIController::CheckClose(bool) {}

void MainUIController::ScreenOrientationChanged() {}

void MainUIController::StartGameSoftGuide() {}

void MainUIController::RefreshReputation(int, bool) {}

void MainUIController::RefreshWorldButton() {}

void MainUIController::RefreshStarterPackBtn() {}

void MainUIController::RefreshRewardVideoBtn() {}

void MainUIController::UpdateHead(SpriteRef) {}
