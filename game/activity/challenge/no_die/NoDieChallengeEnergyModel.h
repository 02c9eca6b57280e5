// Cherries, the energy of Mount Sundae. A level costs one, and gives it back if it is won. They refill with time, for gems, or for a video.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class NoDieChallengeEnergyModel : public Manager<NoDieChallengeEnergyModel> {
public:
    int EnergyNumber();                              // includes what has refilled by now
    int MaxEnergy() const;
    bool IsEnergyFull() { return EnergyNumber() >= MaxEnergy(); }
    bool IsEnergyEmpty() { return EnergyNumber() < 1 && EnergyUnlimitedLeftTime() == 0; }
    int64_t LeftAutoAddEnergyTime();                 // milliseconds until the next one
    int64_t RefillPeriod() const;

    bool AddEnergy(int count, const ItemChangeReasonArgs& reason);
    bool CostEnergy(int count, const ItemChangeReasonArgs& reason);   // free while they are unlimited; false: there are too few
    bool BuyEnergyWithDiamond();                     // fills it up; false: it is full, or the player has too few gems

    // Tries cost nothing for another `time` ms.
    void SetEnergyUnlimitedTime(int64_t time);
    int64_t EnergyUnlimitedLeftTime() const;

private:
    void Set(int count);
};

struct NoDieChallengeEnergyChangedEvent {};
