// The guests of a level: those to come, those present and those leaving.
#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

class Customer;
class LevelCollection;

// A dish that a guest is waiting for.
struct OrderMatch {
    ::Customer* Customer = nullptr;
    int index = 0;                                   // its place in the guest's order
    int foodId = 0;                                  // what the guest ordered there
};

// Guest objects live until the level restarts: tables and the result point to them.
class CustomerManager {
public:
    void Init(LevelCollection& level);
    void Tick(float seconds);
    void Pause();                                    // everything, walks included
    void Resume();
    void ResetByGame();

    // Queues up to `count` of the level's guests, in their order, or shuffled if `shuffle` or the level's ShuffleTimeline asks for it.
    void AddMoreCustomer(int count, bool shuffle);
    void OnRevive();
    void ResetPatienceByBoost();                     // only in levels that are lost when guests leave or get angry
    bool TryUseSmallFood();                          // returns false if no guest needs it
    bool UseBigFood();                               // the same

    int GetLeftCustomerCount() const;                // present and still to come
    int GetCustomerCountOnScreen() const;
    int GetOrderingCustomerCount() const;            // those who have ordered
    std::vector<std::string> GetShowedAvatarNames() const;

    // The first guest at this seat who waits for that food.
    std::optional<OrderMatch> GetMatchOrderByFoodId(int foodId, const std::string& seatName) const;

    // -- For guides
    void ForceProduceCustomer(int count);            // seats the next ones at once
    void SetCustomerMaxCount(int count) { CustomerMaxCount = count; }
    void ReSetCustomerMaxCount();                    // back to the level's own value
    void PauseCustomerTick();                        // only the guests present now
    void ResumeCustomerTick();
    void PauseQueueTick() { pauseQueue = true; }     // no new guests come in
    void ResumeQueueTick() { pauseQueue = false; }
    void SetCustomerPatience(int stage);             // of all in HungryGuests()

    using Guests = std::vector<std::shared_ptr<Customer>>;
    Guests CustomerBornList;                         // present, in order of arrival
    Guests CustomerPayList;                          // leaving or gone, with their money still on the table
    Guests CustomerWasteList;                        // on their way out
    Guests CustomerDiningList;                       // present when the level ended; they go on to the dining hall
    std::set<int> SatisfiedSet;                      // CustomerIndex of each guest who was still happy when served
    std::shared_ptr<Customer> NewestCustomer;        // null once that guest has left
    int CustomerMaxCount = 0;                        // limit for CustomerBornList and CustomerPayList together

private:
    void LetIn(bool forced);
    void UpdateGuestLists();
    void GiveSmallFood(Customer& customer);
    void TryUseSmallFoodAutomatically();
    Guests HungryGuests() const;                     // guests still waiting for food, except those with a treat

    LevelCollection* level = nullptr;
    std::deque<std::shared_ptr<Customer>> customerWaitQueue;
    Guests all;                                      // everybody let in since the level started
    float queueElapseTime = 0;
    int customerCountTick = 0;                       // CustomerIndex of the next guest created
    bool pauseQueue = false;
    float tickTime = 0;                              // seconds since the last check for automatic treats
};
