/*
 * Prepares nothing before calling done; switching, resetting and upgrading leave the session
 * unchanged.
 */
#include "game/level/session/LevelCollection.h"

void LevelCollection::PrepareInit(int, std::vector<BoostTypeEnum>, int, EActivityType, std::function<void()> done) {
    // Runs inside PrepareInit, so done is over before the caller's next statement.
    if (done) done();
}

void LevelCollection::Switch(int) {}

void LevelCollection::ResetByGame(std::vector<BoostTypeEnum>) {}

void LevelCollection::Upgrade() {}

bool LevelCollection::IsUseActivityTimeline() const { return false; }
