// The tournament's free games: a few, of which each comes back after a while.
#pragma once

#include "engine/core/Manager.h"

class EndlessActivityEnergyModel : public Manager<EndlessActivityEnergyModel> {
public:
    int EnergyNumber() const;
    int MaxEnergy() const;                           // 0 while there is no tournament
    bool IsEnergyEmpty() const { return EnergyNumber() < 1; }
    int64_t LeftAutoAddEnergyTime() const;           // milliseconds until the next one, if one is missing

    // Return false, and change nothing, if `count` is below 1 or above what there is to spend, or if there is no tournament.
    // Adding may go beyond MaxEnergy.
    bool AddEnergy(int count);
    bool CostEnergy(int count);

private:
    void Step() override;
    void SetEnergy(int count);
};

struct EndlessActivityEnergyChangedEvent {
    int CurrentNumber = 0, ChangedNumber = 0;
};
