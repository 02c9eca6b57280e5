// The Christmas bell event, which has levels of its own.
#pragma once

#include "engine/core/Manager.h"

class XmasBellActivityModel : public Manager<XmasBellActivityModel> {
public:
    bool IsActivityOpened() const;
    bool IsActivityInReward() const;   // over, but its rewards can still be claimed
};
