// The player's diamonds.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class DiamondModel : public Manager<DiamondModel> {
public:
    int DiamondNumber() const;
    // False, and nothing changes, for less than 1 or more than there is. `raiseEvent`: the currency bars show it at once.
    bool AddDiamond(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    bool CostDiamond(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    void SetDiamondNumber(int amount);
};
