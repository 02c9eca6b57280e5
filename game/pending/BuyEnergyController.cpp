#include "game/shop/prompts/BuyEnergyController.h"

BuyEnergyController* BuyEnergyController::Open() { return nullptr; }
