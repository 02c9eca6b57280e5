// For windows whose offers depend on what the player has, and for the daily tasks. All but the last have the new balance and the change.
// Counters need no event (Arriving.h).
#pragma once

struct CoinChangedEvent {
    int WorldId = 0;
    int CurrentNumber = 0, ChangedNumber = 0;
    bool DisEvent = true;                // the caller wants it shown
    bool DataRealChanged = true;         // the player has really received or paid coins; false: it is only told again
};

struct DiamondChangeEvent {
    int CurrentNumber = 0, ChangedNumber = 0;
};

struct BillChangeEvent {
    int CurrentNumber = 0, ChangedNumber = 0;
};

struct EnergyChangedEvent {
    bool IsEnergyUnlimited = false;
    int CurrentNumber = 0, ChangedNumber = 0;
};

struct EventBattlePassCoinsFly {
    int count = 0;                       // the pass coins that flew
    float NumberAnimationDuration = 0;   // seconds in which counters reach the new number; 0 = at once
};
