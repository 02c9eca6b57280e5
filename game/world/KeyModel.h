// The player's keys, which unlock restaurants.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class KeyModel : public Manager<KeyModel> {
public:
    int KeyCount() const;
    int TotalKeyCount() const;                              // all keys ever received
    // False, and no change, if `amount` is below 1, or there is too little to pay it.
    bool AddKey(int amount, const ItemChangeReasonArgs& reason);
    bool CostKey(int amount, const ItemChangeReasonArgs& reason);

    int KeyFlyLevelIdx = 0;                                 // the level whose key flies when the world map appears; 0 = none
};
