/*
 * Takes the start, end, pause and resume calls and shows no soft guide.
 */
#include "game/guide/tutorial/GameSoftGuideManager.h"

void GameSoftGuideManager::OnGameStart(LevelCollection&) {}

void GameSoftGuideManager::OnGameEnd() {}

void GameSoftGuideManager::Pause() {}

void GameSoftGuideManager::Resume() {}
