// What each day's first login brings.
#pragma once

#include "engine/core/Manager.h"

class DailyBonusModel : public Manager<DailyBonusModel> {
public:
    bool ShouldShowDailyBonusIcon() const;
    bool CheckIsHaveCanClaim();
};
