// Plays a level by itself: it knows the guests' orders, thinks a few times a second, and then taps like a player. Whoever owns it
// sets Running and gives it the level's time.
#pragma once

#include "engine/core/Signal.h"

#include <deque>
#include <map>
#include <string>
#include <vector>

class BaseComponent;
class CookComponent;
class Customer;
class FoodComponent;
class LevelCollection;
class PlateComponent;
struct FoodConfig;

// True once after each `timeout` seconds; what is left over counts for the next time.
class CountDownTimer {
public:
    explicit CountDownTimer(float timeout) : timeout(timeout) {}
    bool Tick(float seconds);

private:
    float timeout, time = 0;
};

class RobotController {
public:
    RobotController();
    void Init(LevelCollection& level);               // when the kitchen stands
    void Exit();                                     // hears of no more orders
    void Tick(float seconds);

    bool Running = false;
    struct Delays {
        float ThinkDelay = 0.2f, ActionDelay = 0.2f; // seconds
    };
    static Delays& Speed();                          // of those that are made from now on

private:
    // What lies on a plate before anything is added: a patty in its bun, noodles in their bowl.
    struct PrepareStruct {
        int Input = 0, Box = 0, Output = 0;          // foods; Box 0 = needs none
        BaseComponent *FoodComponent = nullptr, *BoxComponent = nullptr;
    };
    struct RobotAction {
        BaseComponent* component = nullptr;
        bool throwAway = false;                      // when a tap does nothing
    };
    struct OrderStruct {
        std::vector<int> Foods;                      // by place in the order; 0 = served
        ::Customer* Customer = nullptr;
    };

    void InitFoodsToPrepare();
    void InitPrepareLimits();
    void InitPrepareOutputMap();
    void OnCustomerOrder(Customer& customer);
    void OnCustomerProvideFood(int foodId, Customer& customer);
    void OnCustomerLeave(Customer& customer);
    void Count(int foodId, int portions);            // of the open orders

    void Think();
    void Act();
    bool Merge();
    bool TryMergeFood(int foodId);
    bool Provide();
    bool CollectOrThrow();
    bool Prepare();
    void Plan(BaseComponent* component, bool throwAway = false) { actions.push_back({component, throwAway}); }

    bool Ordered(int foodId) const;
    FoodComponent* SourceOf(int foodId) const;
    const PrepareStruct* PreparedFor(int foodId) const;

    LevelCollection* lvCollection = nullptr;
    std::vector<Subscription> listens;
    CountDownTimer thinkTimer, actionTimer;
    std::deque<RobotAction> actions;
    std::map<int, OrderStruct> orders;               // by the guest's number
    std::map<int, int> orderFoods;                   // open portions by food
    std::vector<PrepareStruct> foodsToPrepare;
    std::map<int, int> prepareLimits;                // how often its food may still be put in
    std::map<int, int> prepareOutputMap;             // by food: what it begins with
    std::map<int, int> foodMergeLock;                // by guest and place: thoughts for which it is left alone
    std::map<int, int> plateMergeLock;               // by plate
};
