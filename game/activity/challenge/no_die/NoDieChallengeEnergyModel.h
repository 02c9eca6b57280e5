// The ladder's own energy.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class NoDieChallengeEnergyModel : public Manager<NoDieChallengeEnergyModel> {
public:
    bool AddEnergy(int count, const ItemChangeReasonArgs& reason);
    bool CostEnergy(int count, const ItemChangeReasonArgs& reason);
};
