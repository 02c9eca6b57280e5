#include "game/level/dining/Dining.h"

void Dining::PrepareFood(int) {}

void Dining::Prepare(int, int, const std::string&) {}

void Dining::OnUpdate(float) {}

void Dining::ClearData() {}

void Dining::EnterDining(const std::vector<DiningGuest>&) {}

void Dining::Suspend() {}

void Dining::Resume() {}
