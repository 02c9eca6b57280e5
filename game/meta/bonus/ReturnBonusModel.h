// Welcomes those who were away for long.
#pragma once

#include "engine/core/Manager.h"

class ReturnBonusModel : public Manager<ReturnBonusModel> {
public:
    void CheckReturnBonus();
};
