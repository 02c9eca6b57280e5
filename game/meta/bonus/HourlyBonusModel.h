// The bonus that fills up while the player is away.
#pragma once

#include "engine/core/Manager.h"

class HourlyBonusModel : public Manager<HourlyBonusModel> {
public:
    void Init();
    bool ShouldShowHourlyBonusIcon() const;
};
