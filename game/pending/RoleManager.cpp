/*
 * Has no main role and creates no temporary one; mounting changes nothing.
 */
#include "game/character/role/RoleManager.h"

::Role* RoleManager::mainRole() const { return nullptr; }

void RoleManager::InitConfig() {}

void RoleManager::Clear() {}

void RoleManager::SetMount(Node*, const std::string&, bool) {}

Node* RoleManager::CreateTempRole(const std::string&) { return nullptr; }

// Passes an empty SpriteRef to done before returning, so the result is not delayed despite the
// method's name.
void RoleManager::GetMainRoleIconAsync(std::function<void(SpriteRef)> done) { if (done) done({}); }
