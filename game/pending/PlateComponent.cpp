/*
 * Refuses every child food, and a revive leaves the plate as it was.
 */
#include "game/level/voziver/PlateComponent.h"

bool PlateComponent::AddChildFood(int, bool, CookComponent*) { return false; }

void PlateComponent::OnRevive() {}
