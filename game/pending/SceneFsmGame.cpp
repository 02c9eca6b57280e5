#include "game/level/session/SceneFsmGame.h"

void SceneFsmGame::Pause() {}

void SceneFsmGame::Resume() {}

void SceneFsmGame::SetSpeedRatio(float) {}

float SceneFsmGame::GetSpeedRatio() const { return 1; }
