/*
 * Runs no guide and so blocks no food action, but keeps events moving: each guide event finishes
 * its end action at once, and a level-failed event outside a pause becomes a game end event.
 */
#include "game/guide/tutorial/GameGuideManager.h"

#include "game/guide/tutorial/GuideGameEvent.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/SceneFsmGame.h"

bool GameGuideManager::IsRunning() const { return false; }

bool GameGuideManager::HoldsTime() const { return false; }

void GameGuideManager::OnGameEvent(const GuideGameEvent& event) {
    // The pause flag is read after this call, so a pause set or lifted by the action counts.
    if (event.EndAction) event.EndAction();
    // With no level or no scene the game counts as not paused, so a failure still ends it.
    bool paused = LevelCollection && LevelCollection->SceneFsmGame && LevelCollection->SceneFsmGame->IsPause;
    if (event.GuideEventType == GGEventTypeEnum::LevelFailed && !paused) GameEventDispatcher::Dispatch(GameEndEvent{});
}

void GameGuideManager::OnGuideEnded() {}

void GameGuideManager::Reset() {}

void GameGuideManager::ResetSpecialGuide(int) {}

void GameGuideManager::SetGameGuideActionType(GameGuideActionType) {}

bool GameGuideManager::CheckIfCanProvideFood(int, int) const { return true; }

bool GameGuideManager::CheckIfCanAddChildFood(int, int) const { return true; }

bool GameGuideManager::IsAreaIdInBlackList(int) const { return false; }
