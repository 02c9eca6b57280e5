/*
 * Provides no top bar: InsUi and Create both return null, and switching its parts on or off has no
 * effect.
 */
#include "game/economy/TopUIController.h"

TopUIController* TopUIController::InsUi() { return nullptr; }

TopUIController* TopUIController::Create(Node&, const BIIAPExtra&, bool) { return nullptr; }

void TopUIController::SetEnergyUIActive(bool) {}

void TopUIController::SetCoinUIActive(bool) {}

void TopUIController::SetBanknoteUIActive(bool) {}

// A default Vec2, not a measured spot on the screen.
Vec2 TopUIController::CoinPosition() const { return {}; }
