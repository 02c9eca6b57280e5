// The guests of a level: who comes next, who is there, who eats.
#pragma once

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

class CustomerManager {
public:
    void Init(LevelCollection& level);
    void Tick(float seconds);
    void Pause();
    void Resume();
    void ResetByGame();

    void AddMoreCustomer(int count, bool shuffle);
    void OnRevive();
    void ResetPatienceByBoost();
    bool TryUseSmallFood();                          // false when nobody needs it
    bool UseBigFood();

    int GetLeftCustomerCount() const;                // here and still to come
    int GetCustomerCountOnScreen() const;

    // The first guest at these seats who waits for that food.
    std::optional<OrderMatch> GetMatchOrderByFoodId(int foodId, const std::string& seatName) const;

    std::vector<std::shared_ptr<Customer>> CustomerBornList;     // here, in the order in which they came
    std::vector<std::shared_ptr<Customer>> CustomerDiningList;   // served: they go on eating in the hall
    std::set<int> SatisfiedSet;                      // the very satisfied ones, by number
};
