/*
 * Shows no order: no food is on display, the demand list is empty, and the food node is null for
 * every index.
 */
#include "game/level/customers/OrderFrameController.h"

void OrderFrameController::PreloadOrderFood(LevelCollection&) {}

void OrderFrameController::Init(const TimelineCustomerInfo&, LevelCollection&, Customer&, bool) {}

bool OrderFrameController::IsShowFood() const { return false; }

// False although the demand list is empty, so having no demands does not count as having provided
// them all.
bool OrderFrameController::IsProvideAll() const { return false; }

bool OrderFrameController::IsFinish() const { return false; }

std::vector<const FoodConfig*> OrderFrameController::GetDemandFoods() const { return {}; }

Node* OrderFrameController::GetFoodNodeByIndex(int) const { return nullptr; }
