// A present: an hour in which energy never runs out.
#pragma once

#include "game/services/ItemChange.h"
#include "game/ui/windows/UIWindow.h"
#include "views/RewardNWInfinityEnergyView.h"

class RewardNWInfinityEnergyController : public WindowOf<RewardNWInfinityEnergyView> {
public:
    static constexpr const char* Path = "Common/RewardNWInfinityEnergy";
    // Gives the hour, then shows it.
    static RewardNWInfinityEnergyController* Open(const ItemChangeReasonArgs& reason);

private:
    void PrivateAwake() override;
};
