// Plays a level by itself, like a careful player: whenever the chef is idle, it looks at the kitchen again and taps the one place that
// helps the least patient guest most. Its owner sets Running and passes the level's time to Tick.
#pragma once

#include "game/core/DebugFlags.h"

#include <map>
#include <vector>

class BaseComponent;
class CookComponent;
class Customer;
class DeskController;
class LevelCollection;
class PlateComponent;
struct FoodConfig;

class RobotController {
public:
    explicit RobotController(LevelCollection& level) : lvCollection(level) {}
    void Tick(float seconds);

    bool Running = false;
    float ThinkDelay = DebugFlags::Current().ThinkDelay;     // seconds between two looks at the kitchen
    float ActionDelay = DebugFlags::Current().ActionDelay;   // minimum seconds between two taps
    float MissShare = 0, WrongTapShare = 0;          // shares of taps that hit nothing, and that hit a wrong place
    float ForgottenShare = 0;                        // share of dishes that the robot forgets while a forgetful guest does
    float LateNoticeShare = 0;                       // share of finished dishes that it notices only after 3 to 9 seconds

private:
    struct Wish {
        ::Customer* Customer;
        const FoodConfig* food;
    };
    // The next place to tap; null if there is nothing to do. Asks the functions from Rescue to PutDown that return a place, in this order.
    BaseComponent* Think();
    BaseComponent* Rescue() const;                   // finished food that could burn, or has burnt
    void Watch();                                    // notes which stoves are done
    bool HasNoticed(const CookComponent& cook) const;   // whether the robot has noticed that it is done
    BaseComponent* CollectGold() const;
    BaseComponent* Provide() const;                  // the guest for a dish in the chef's hands
    BaseComponent* Merge() const;                    // a part that a dish in the chef's hands still lacks
    BaseComponent* CookOrThrow() const;              // for raw or burnt food in the chef's hands
    BaseComponent* Take() const;                     // finished food that is wanted
    BaseComponent* Prepare() const;                  // raw food for a free stove
    BaseComponent* PutDown() const;                  // for food that nobody wants now, if both hands are full

    BaseComponent* MistakenPlace() const;            // a random place, tapped by mistake
    void Look();                                     // reads the orders and the chef's hands
    bool Knows(const ::Customer& guest, int index) const;   // guests may hide a dish: whether it is shown, or remembered
    bool Wanted(int foodId) const;                   // as it is, or as a part of a dish
    const std::vector<int>& Parts(const FoodConfig& food) const;
    bool Contains(int foodId, int part) const;
    BaseComponent* SourceOf(int foodId) const;
    const FoodConfig* RawOf(int foodId) const;       // what a stove makes it from; null if none does
    int CountOf(int part, bool withRaw = true) const;   // how many are there or being cooked
    bool Lacks(int part) const;                      // more are wanted than are there or being cooked
    const FoodConfig* Food(int foodId) const;

    LevelCollection& lvCollection;
    DeskController* desk = nullptr;
    std::vector<Wish> wishes;                        // those of the guest with the least patience left first
    std::vector<PlateComponent*> hands, full;        // the chef's hands, and those that hold food
    float sinceLook = 0, sinceTap = 0;               // seconds since the last look and the last tap
    float now = 0;
    std::map<const CookComponent*, float> noticed;   // when the robot notices that the stove is done
};
