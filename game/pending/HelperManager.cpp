/*
 * Brings in no helper: Main stays null even after Enter, and added tasks are dropped.
 */
#include "game/level/roles/HelperManager.h"

void HelperManager::Enter(const std::string&) {}

void HelperManager::Exit() {}

void HelperManager::AddTask(Component&) {}

void HelperManager::Reset() {}

RoleComponent* HelperManager::Main() const { return nullptr; }
