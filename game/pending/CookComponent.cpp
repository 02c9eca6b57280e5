#include "game/level/voziver/CookComponent.h"

bool CookComponent::IsProcessRawMachine() const { return false; }

int CookComponent::GetCurrentFoodId() const { return 0; }

float CookComponent::GetWorkProgress() const { return 0; }

float CookComponent::GetLeftWorkTime() const { return 0; }
