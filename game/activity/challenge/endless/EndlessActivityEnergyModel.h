// The tournament's free games: a few, of which each comes back after a while.
#pragma once

#include "engine/core/Manager.h"

class EndlessActivityEnergyModel : public Manager<EndlessActivityEnergyModel> {
public:
    int EnergyNumber() const;
    int MaxEnergy() const;                           // 0 while there is no tournament
    bool IsEnergyEmpty() const { return EnergyNumber() < 1; }
    int64_t LeftAutoAddEnergyTime() const;           // milliseconds until the next one

    // False, and nothing changes, for less than 1 or more than there are. More than the most can be added.
    bool AddEnergy(int count);
    bool CostEnergy(int count);

private:
    void Step() override;
    void SetEnergy(int count);
};

struct EndlessActivityEnergyChangedEvent {
    int CurrentNumber = 0, ChangedNumber = 0;
};
