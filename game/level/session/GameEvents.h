// Events on the bus inside a level (GameEventDispatcher).
#pragma once

class Customer;
enum class BoostTypeEnum;

// -- The level
struct GameStartEvent {};
struct GameEndEvent {};                          // time or guests have run out, or a limit was broken: decides the result
struct GamePauseEvent {};
struct GameResumeEvent {};
struct GameResetEvent {};                        // restarts the same level
struct GameRefreshEvent { bool Retry = false; };   // switches to the restaurant's next level, or on a retry restarts the same one

// -- From the lobby into it, and back
struct LeaveLobbyEvent {};                       // the view turns from the hall to the kitchen, and the lobby goes
struct ReturnToLobbyEvent {};                    // the view turns from the kitchen to the hall, and the lobby comes back
struct BackInLobbyEvent {};                      // the view has arrived there

// -- Boosts and further chances that the player uses
struct UseBoostEvent { BoostTypeEnum Boost{}; };
struct UseVideoBoostEvent { BoostTypeEnum Boost{}; };
struct GameBuyChanceReviveEvent {};
struct GameBuyTimeCustomerReviveEvent {};        // with more time and guests
struct GameVideoTimeCustomerReviveEvent {};      // the same for a video

// -- Guests
struct ProvideFoodEvent {                        // a guest was served a dish
    int FoodId = 0;
    Customer* Guest = nullptr;
};
struct OrderFinishEvent { Customer* Guest = nullptr; };
struct OrderHalfDoneEvent { Customer* Guest = nullptr; };   // the guest leaves, or the level ends, before everything was served
struct CollectGoldEvent { Customer* Guest = nullptr; };     // the money was taken from the guest's table
struct ComboEvent {
    Customer* Guest = nullptr;
    int Count = 0;
};

struct StartShowGoldFingerHelpEvent {};          // the kitchen points at money that lies on a table
