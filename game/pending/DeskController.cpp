#include "game/level/voziver/DeskController.h"

#include "game/demo/DemoKitchen.h"

// The demo kitchen stands for all others.
void DeskController::Init(LevelCollection&) { DemoKitchen::Open(); }

void DeskController::Tick(float) {}

void DeskController::RoleTick(float) {}

void DeskController::Pause() {}

void DeskController::Resume() {}

void DeskController::ResetByGame() {}

void DeskController::OnRevive() {}

void DeskController::CollectAllGold() {}

void DeskController::TearDown() {}

void DeskController::ResetBurntCookComponentByBoost() {}

void DeskController::SwitchToSuperCookHalfway() {}

void DeskController::SwitchToInstantCookHalfway() {}

Node* DeskController::GetEmptySeat() { return nullptr; }

int DeskController::GetEmptySeatCount() const { return 0; }

void DeskController::ResetSeatByName(const std::string&) {}

void DeskController::TopSeats() {}

bool DeskController::ProvideFoodToCustomer(int, BaseComponent&, const std::string&) { return false; }

bool DeskController::AddChildFoodToPlate(int, std::function<void()>) { return false; }

bool DeskController::IfHasFoodFlying() const { return false; }

bool DeskController::HaveArea(int) const { return false; }

BaseComponent* DeskController::GetAreaById(int) const { return nullptr; }

Vec2 DeskController::GetAreaWorldPosById(int) const { return {}; }
