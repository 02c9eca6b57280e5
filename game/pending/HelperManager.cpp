#include "game/level/roles/HelperManager.h"

void HelperManager::Enter(const std::string&) {}

void HelperManager::Exit() {}

RoleComponent* HelperManager::Main() const { return nullptr; }
