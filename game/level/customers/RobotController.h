// Plays a level by itself, like a careful player: whenever the chef has done what he was sent to, it looks at the kitchen anew and
// taps the one place that helps the least patient guest most. Whoever owns it sets Running and gives it the level's time.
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
    float ThinkDelay = DebugFlags::Now().ThinkDelay;     // seconds between two looks at the kitchen
    float ActionDelay = DebugFlags::Now().ActionDelay;   // and at least so many between two taps
    float Beside = 0, Wrong = 0;                     // the share of his taps that hit nothing, and of those that hit another place
    float Forgets = 0;                               // the share of dishes that he has forgotten too while a forgetful guest has
    float Dreams = 0;                                // the share of done dishes that he notices only after 3 to 9 seconds

private:
    struct Wish {
        ::Customer* Customer;
        const FoodConfig* food;
    };
    // The next place to tap, null when there is nothing to do. In the order in which they are asked:
    BaseComponent* Think();
    BaseComponent* Rescue() const;                   // what could burn
    void Watch();                                    // the stoves
    bool Sees(const CookComponent& cook) const;      // that it is done
    BaseComponent* CollectGold() const;
    BaseComponent* Provide() const;                  // a dish that is in the chef's hands
    BaseComponent* Merge() const;                    // what a dish in his hands still lacks
    BaseComponent* CookOrThrow() const;              // raw and burnt food in his hands
    BaseComponent* Take() const;                     // what is done, from stoves and plates
    BaseComponent* Prepare() const;                  // raw food for a stove
    BaseComponent* PutDown() const;                  // what nobody wants now

    BaseComponent* Slip() const;                     // the place that is tapped by mistake
    void Look();                                     // at guests and hands
    bool Knows(const ::Customer& guest, int index) const;   // what stands at that place of his order
    bool Wanted(int foodId) const;                   // as it is, or as a part of a dish
    const std::vector<int>& Parts(const FoodConfig& food) const;
    bool Contains(int foodId, int part) const;
    BaseComponent* SourceOf(int foodId) const;
    const FoodConfig* RawOf(int foodId) const;       // null when no stove makes it
    int Made(int part, bool withRaw = true) const;   // how often it is there or being cooked
    bool Lacks(int part) const;                      // somebody wants it, and it is not there yet
    const FoodConfig* Food(int foodId) const;

    LevelCollection& lvCollection;
    DeskController* desk = nullptr;
    std::vector<Wish> wishes;                        // of the least patient guest first
    std::vector<PlateComponent*> hands, full;        // the chef's, and those that hold something
    float looked = 0, tapped = 0;                    // seconds since then
    float now = 0;
    std::map<const CookComponent*, float> noticed;   // when he sees that it is done
};
