// What is told on the bus inside a level (GameEventDispatcher).
#pragma once

class Customer;
enum class BoostTypeEnum;

// -- The level
struct GameStartEvent {};
struct GameEndEvent {};                          // time, guests or patience are over: now it is decided
struct GamePauseEvent {};
struct GameResumeEvent {};
struct GameResetEvent {};                        // the same level anew
struct GameRefreshEvent {};                      // the next level of the restaurant takes its place, or the same for another try

// -- Boosts and further chances, which have been paid
struct UseBoostEvent { BoostTypeEnum Boost{}; };
struct UseVideoBoostEvent { BoostTypeEnum Boost{}; };
struct GameBuyChanceReviveEvent {};
struct GameBuyTimeCustomerReviveEvent {};        // with more time and guests
struct GameVideoTimeCustomerReviveEvent {};      // the same for a video
struct BuyInfinityEnergyEvent {};

// -- Guests
struct ProvideFoodEvent {                        // one has got a dish
    int FoodId = 0;
    Customer* Guest = nullptr;
};
struct OrderFinishEvent { Customer* Guest = nullptr; };
struct OrderHalfDoneEvent { Customer* Guest = nullptr; };   // the guest leaves with a part of it
struct CollectGoldEvent { Customer* Guest = nullptr; };     // what the guest paid was taken from the table
struct ComboEvent {
    Customer* Guest = nullptr;
    int Count = 0;
};

struct StartShowGoldFingerHelpEvent {};          // the kitchen points at money that lies on a table
