// What the currency bars listen to. Each tells the new balance and the change; bars count up to it in NumberAnimationDuration
// seconds, or show it at once when that is 0.
#pragma once

struct CoinChangedEvent {
    int WorldId = 0;
    int CurrentNumber = 0, ChangedNumber = 0;
    float NumberAnimationDuration = 0;
};

struct DiamondChangeEvent {
    int CurrentNumber = 0, ChangedNumber = 0;
    float NumberAnimationDuration = 0;
};

struct BillChangeEvent {
    int CurrentNumber = 0, ChangedNumber = 0;
    float NumberAnimationDuration = 0;
};

struct EnergyChangedEvent {
    bool IsEnergyUnlimited = false;
    int CurrentNumber = 0, ChangedNumber = 0;
    float NumberAnimationDuration = 0;
};

struct EventBattlePassCoinsFly {
    int count = 0;                       // the pass coins that flew
    float NumberAnimationDuration = 0;
};
