/*
 * Provides no master: Instance is null, and the plate list is empty for every query.
 */
#include "game/level/roles/MasterComponent.h"

MasterComponent* MasterComponent::Instance() { return nullptr; }

// Drops the callback along with the task, so nothing that waits for it goes on.
void MasterComponent::AddTask(Component&, std::function<void()>) {}

std::vector<PlateComponent*> MasterComponent::GetPlateComponents(const std::string&, int, Component*) const { return {}; }

Vec2 MasterComponent::GetHandPlatePosByAreaId(int) const { return {}; }

void MasterComponent::RefreshHands() {}

void MasterComponent::OnRevive() {}
