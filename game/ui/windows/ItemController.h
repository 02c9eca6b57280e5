// A cell that shows a reward.
#pragma once

#include "engine/core/Component.h"

class ItemController : public Component {
public:
    void Refresh(int rewardId, int count);
    bool Mix();                                             // pieces that are complete now join; false when there are none

    int Id = 0, Count = 0;
    int HeChengID = 0;                                      // what the pieces make; 0 = not yet
};
