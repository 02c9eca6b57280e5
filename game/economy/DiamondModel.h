// The player's diamonds.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class DiamondModel : public Manager<DiamondModel> {
public:
    int DiamondNumber() const;
    // False, and no change, if `amount` is below 1, or there is too little to pay it. `raiseEvent`: windows learn of it.
    bool AddDiamond(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    bool CostDiamond(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent = true);
    void SetDiamondNumber(int amount);
    bool ChangeDiamond(int change);                             // for the debug tools; a negative change is spent

    std::string getDiamondSprite() const;                       // for Image::SetSprite

private:
    bool Change(int by, const ItemChangeReasonArgs& reason, bool raiseEvent);
};
