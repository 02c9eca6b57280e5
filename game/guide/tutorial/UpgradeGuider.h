// The guides to the first upgrades.
#pragma once

#include "engine/core/Manager.h"

class UpgradeGuider : public Manager<UpgradeGuider> {
public:
    bool CanShowUpgradeFoodGuider() const;
    bool CanShowSteakGrillGuider() const;
    bool CanShowSteakPlateGuider() const;
};
