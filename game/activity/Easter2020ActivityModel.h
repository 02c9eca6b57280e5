// The Easter event, which has levels of its own.
#pragma once

#include "engine/core/Manager.h"

class Easter2020ActivityModel : public Manager<Easter2020ActivityModel> {
public:
    bool IsActivityOpened() const;
    bool IsActivityInReward() const;   // over, but its rewards can still be claimed
};
