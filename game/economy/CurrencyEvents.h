// What the currency bars listen to. Each tells the new balance and the change; one with a change of 0 only asks them to show it.
#pragma once

struct CoinChangedEvent {
    int WorldId = 0;
    int CurrentNumber = 0, ChangedNumber = 0;
    bool DisEvent = true;                // the bars show it now; false: something will fly into them first
    bool DataRealChanged = true;         // the player has really got or paid them; false: it is only shown once more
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
