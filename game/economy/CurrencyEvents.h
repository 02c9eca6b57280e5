// Events for the currency bars. All but the last have the new balance and the change; with a change of 0 the bars only show the balance
// again.
#pragma once

struct CoinChangedEvent {
    int WorldId = 0;
    int CurrentNumber = 0, ChangedNumber = 0;
    bool DisEvent = true;                // the bars show it now; false: something will fly into them first
    bool DataRealChanged = true;         // the player has really received or paid coins; false: the balance is only shown again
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
