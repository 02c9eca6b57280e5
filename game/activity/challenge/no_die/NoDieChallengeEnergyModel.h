// Cherries, the ladder's own energy. A level costs one, and gives it back when it is won. They come back with time, for gems, or for a video.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class NoDieChallengeEnergyModel : public Manager<NoDieChallengeEnergyModel> {
public:
    int EnergyNumber();                              // what has come back by now is counted first
    int MaxEnergy() const;
    bool IsEnergyFull() { return EnergyNumber() >= MaxEnergy(); }
    bool IsEnergyEmpty() { return EnergyNumber() < 1 && EnergyUnlimitedLeftTime() == 0; }
    int64_t LeftAutoAddEnergyTime();                 // milliseconds until the next one
    int64_t RefillPeriod() const;

    bool AddEnergy(int count, const ItemChangeReasonArgs& reason);
    bool CostEnergy(int count, const ItemChangeReasonArgs& reason);   // free while there is no end of them; false: there are too few
    bool BuyEnergyWithDiamond();                     // fills it up; false: it is full, or the player has too few gems

    // For so many milliseconds from now on, or longer if that was so already, tries cost nothing.
    void SetEnergyUnlimitedTime(int64_t time);
    int64_t EnergyUnlimitedLeftTime() const;

private:
    void Set(int count);
};
