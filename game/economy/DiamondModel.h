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
    bool ChangeDiamond(int change);                             // by hand, for the debug tools; below 0 it is spent

    std::string getDiamondSprite() const;                       // for Image::SetSprite

private:
    bool Change(int by, const ItemChangeReasonArgs& reason, bool raiseEvent);
};
