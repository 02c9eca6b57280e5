// Each try of a level costs energy, which comes back with time. Times are milliseconds.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class EnergyModel : public Manager<EnergyModel> {
public:
    int EnergyNumber() const;
    int MaxEnergy() const;
    bool IsEnergyFull() const;
    bool IsEnergyUnlimited() const;
    int64_t EnergyUnlimitedLeftTime() const;
    int64_t LeftAutoAddEnergyTime() const;           // until the next one
    int64_t MilisecondsBeforeEnergyFull() const;

    bool AddEnergy(int count, const ItemChangeReasonArgs& reason);
    // False when there is too little; free while it is unlimited.
    bool CostEnergy(int count, const ItemChangeReasonArgs& reason);
    void SetEnergyUnlimitedTime(int64_t time, const ItemChangeReasonArgs& reason);   // so much longer
    bool BuyEnergyWithDiamond();
};
