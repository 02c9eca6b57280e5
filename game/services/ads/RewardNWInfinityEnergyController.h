// Offers unlimited energy for a video.
#pragma once

#include "game/services/ItemChange.h"
#include "game/ui/windows/UIWindow.h"

class RewardNWInfinityEnergyController : public UIWindow {
public:
    static RewardNWInfinityEnergyController* Open(const ItemChangeReasonArgs& reason);
};
