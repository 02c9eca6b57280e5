#include "game/level/roles/ComboManager.h"

void ComboManager::ResetByGame() {}

void ComboManager::Tick(float) {}

void ComboManager::Pause() {}

void ComboManager::Resume() {}

void ComboManager::AddCombo(Customer&) {}

void ComboManager::SetNextComboAndTickTime(bool) {}
