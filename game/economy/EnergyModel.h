// Each try of a level costs energy, which comes back with time. Times are milliseconds.
#pragma once

#include "engine/core/Manager.h"

struct ItemChangeReasonArgs;

class EnergyModel : public Manager<EnergyModel> {
public:
    int EnergyNumber() const;                        // may be above the maximum
    int MaxEnergy() const;
    int MaxEnergyConfig() const;                     // without what the battle pass adds
    bool IsEnergyFull() const { return EnergyNumber() >= MaxEnergy(); }
    bool IsEnergyEmpty() const { return EnergyNumber() <= 0 && !IsEnergyUnlimited(); }
    bool IsEnergyUnlimited() const { return EnergyUnlimitedLeftTime() > 0; }
    int64_t EnergyUnlimitedLeftTime() const;
    int64_t LeftAutoAddEnergyTime() const;           // until the next energy comes back
    int64_t MillisecondsBeforeEnergyFull() const;

    bool SetEnergy(int count);
    bool AddEnergy(int count, const ItemChangeReasonArgs& reason);
    // False if `count` is below 1 or there is too little; free while it is unlimited.
    bool CostEnergy(int count, const ItemChangeReasonArgs& reason);
    void SetEnergyUnlimitedTime(int64_t time, const ItemChangeReasonArgs& reason);   // adds `time` to what is left
    void SetEnergyUnlimitedTimeDirectly(int64_t time);                               // sets what is left to `time`
    bool BuyEnergyWithDiamond();                     // fills it up; false if it is full, or there are too few diamonds

    int ExtraMaxEnergy() const { return extraMaxEnergy; }
    void SetExtraMaxEnergy(int value);

private:
    void Step() override;
    void AutoAddEnergy();
    void CorrectUnlimitedEnergy();
    void KeepLapsedEnergy();
    void RestoreLapsedEnergy();                      // once the clock is right again
    void CountPlayedTime();
    void Announce(int change);

    int extraMaxEnergy = 0;
    float played = 0;                                // seconds played that the save doesn't count yet
    bool isEnergyUnlimitedState = false;             // as last announced
};
