// The guests of a level: who comes next, who is there, who eats.
#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

class Customer;
class LevelCollection;

// A dish that somebody waits for.
struct OrderMatch {
    ::Customer* Customer = nullptr;
    int index = 0;                                   // the place in his order
    int foodId = 0;                                  // what he has ordered there
};

// Guests live until the level begins anew: tables and the result point to them.
class CustomerManager {
public:
    void Init(LevelCollection& level);
    void Tick(float seconds);
    void Pause();                                    // everything, walks included
    void Resume();
    void ResetByGame();

    // More of the level's guests, from its first on or shuffled.
    void AddMoreCustomer(int count, bool shuffle);
    void OnRevive();
    void ResetPatienceByBoost();                     // only where guests who leave or get angry lose the level
    bool TryUseSmallFood();                          // false when nobody needs it
    bool UseBigFood();                               // likewise

    int GetLeftCustomerCount() const;                // here and still to come
    int GetCustomerCountOnScreen() const;
    int GetOrderingCustomerCount() const;            // those who have ordered
    std::vector<std::string> GetShowedAvatarNames() const;

    // The first guest at this seat who waits for that food.
    std::optional<OrderMatch> GetMatchOrderByFoodId(int foodId, const std::string& seatName) const;

    // -- For guides
    void ForceProduceCustomer(int count);            // the next ones sit there at once
    void SetCustomerMaxCount(int count) { CustomerMaxCount = count; }
    void ReSetCustomerMaxCount();                    // as the level says
    void PauseCustomerTick();                        // those who are here now
    void ResumeCustomerTick();
    void PauseQueueTick() { PauseQueue = true; }     // nobody comes in
    void ResumeQueueTick() { PauseQueue = false; }
    void SetCustomerPatience(int stage);             // of whom candy helps

    using Guests = std::vector<std::shared_ptr<Customer>>;
    Guests CustomerBornList;                         // here, in the order in which they came
    Guests CustomerPayList;                          // on their way out or gone; their money lies on the table
    Guests CustomerWasteList;                        // on their way out
    Guests CustomerDiningList;                       // were here when the level ended: they go on to the hall
    std::set<int> SatisfiedSet;                      // the very satisfied ones, by number
    std::shared_ptr<Customer> NewestCustomer;        // until he leaves
    int CustomerMaxCount = 0;                        // here or not yet paid for

private:
    void LetIn(bool forced);
    void MoveOn();
    void GiveSmallFood(Customer& customer);
    void TryUseSmallFoodAutomatically();
    Guests Hungry() const;                           // whom candy helps

    LevelCollection* level = nullptr;
    std::deque<std::shared_ptr<Customer>> CustomerWaitQueue;
    Guests all;                                      // of this try
    float QueueElapseTime = 0;
    int CustomerCountTick = 0;                       // the next one's number
    bool InPauseAll = false, PauseQueue = false;
    float tickTime = 0;                              // since somebody last got a treat by himself
};
