// Sells energy.
#pragma once

#include "game/ui/windows/UIWindow.h"

class BuyEnergyController : public UIWindow {
public:
    static BuyEnergyController* Open();
};
