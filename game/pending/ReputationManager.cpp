/*
 * Keeps no models, so GetModel is null even after Init and EnterWorld.
 */
#include "game/world/ReputationManager.h"

void ReputationManager::Init() {}

void ReputationManager::EnterWorld(int) {}

void ReputationManager::Onchange() {}

ReputationModel* ReputationManager::GetModel(int) { return nullptr; }
