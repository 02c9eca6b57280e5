/*
 * Plays no action but calls done at once, and ignores the speed scale.
 */
#include "game/level/roles/RoleComponent.h"

void RoleComponent::SetSpeedScale(float) {}

void RoleComponent::PlayAction(const std::string&, int, bool, std::function<void()> done) { if (done) done(); }
