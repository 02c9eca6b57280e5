#include "game/level/customers/CustomerManager.h"

#include "game/level/customers/Customer.h"

void CustomerManager::Init(LevelCollection&) {}

void CustomerManager::Tick(float) {}

void CustomerManager::Pause() {}

void CustomerManager::Resume() {}

void CustomerManager::ResetByGame() {}

void CustomerManager::AddMoreCustomer(int, bool) {}

void CustomerManager::OnRevive() {}

void CustomerManager::ResetPatienceByBoost() {}

bool CustomerManager::TryUseSmallFood() { return false; }

bool CustomerManager::UseBigFood() { return false; }

int CustomerManager::GetLeftCustomerCount() const { return 0; }

int CustomerManager::GetCustomerCountOnScreen() const { return 0; }

std::optional<OrderMatch> CustomerManager::GetMatchOrderByFoodId(int, const std::string&) const { return {}; }
