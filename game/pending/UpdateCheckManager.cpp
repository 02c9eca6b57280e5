/*
 * Runs each added action immediately instead of queueing it, so EndCur has nothing to finish.
 */
#include "game/boot/UpdateCheckManager.h"

void UpdateCheckManager::Add(UpdateCheckType, std::function<void()> action) { if (action) action(); }

void UpdateCheckManager::EndCur(UpdateCheckType) {}

void UpdateCheckManager::AddUpdateTime(float) {}
