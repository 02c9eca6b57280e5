#include "game/level/customers/Customer.h"

bool Customer::CanProvideFood() const { return false; }

void Customer::ProvideFood(int, int) {}

PatienceStageEnum Customer::GetCurrentPatienceStage() const { return {}; }

float Customer::GetCurrentPatienceRatio() const { return 0; }

CustomerLeaveStage Customer::GetLeaveStage() const { return {}; }

void Customer::OnRevive() {}

void Customer::AddComboEffect(int) {}
