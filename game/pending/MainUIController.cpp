#include "game/lobby/MainUIController.h"

MainUIController* MainUIController::Open(bool) { return nullptr; }

void MainUIController::Init(std::shared_ptr<LevelCollection>) {}

void MainUIController::FinishDelayInit() {}

void MainUIController::CheckClose(bool) {}

void MainUIController::OnClickStart() {}

void MainUIController::ScreenOrientationChanged() {}

void MainUIController::StartGameSoftGuide() {}

void MainUIController::RefreshReputation(int, bool) {}

void MainUIController::RefreshWorldButton() {}

void MainUIController::RefreshStarterPackBtn() {}

void MainUIController::RefreshRewardVideoBtn() {}

void MainUIController::UpdateHead(SpriteRef) {}
