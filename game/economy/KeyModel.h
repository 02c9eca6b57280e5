// The player's keys, with which he unlocks restaurants.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class KeyModel : public Manager<KeyModel> {
public:
    int KeyCount() const;
    int TotalKeyCount() const;                              // all that he ever had
    // False, and nothing changes, for less than 1 or more than there is.
    bool AddKey(int amount, const ItemChangeReasonArgs& reason);
    bool CostKey(int amount, const ItemChangeReasonArgs& reason);

    int KeyFlyLevelIdx = 0;                                 // the level whose key flies when the world map appears; 0 = none
};
