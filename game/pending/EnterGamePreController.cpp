#include "game/level/windows/EnterGamePreController.h"

#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"

void EnterGamePreController::Play(std::shared_ptr<LevelCollection> level, bool) {
    level->ResetByGame({});
    level->MapRoot->Enter();
}
