/*
 * Finds no upgrades in whatever world is entered: tips and last time are 0, and CanUpgrade is
 * false for every pair of ids.
 */
#include "game/world/NewUpgradeManager.h"

void NewUpgradeManager::EnterWorld(int) {}

void NewUpgradeManager::Refresh(int) {}

int NewUpgradeManager::GetTips() const { return 0; }

int64_t NewUpgradeManager::GetLastTime() const { return 0; }

bool NewUpgradeManager::CanUpgrade(int, int) const { return false; }

void NewUpgradeManager::SendFacilityIds() {}
