// The bubble with a guest's order and his patience.
#pragma once

#include "engine/core/Component.h"

class Customer;
class LevelCollection;
struct FoodConfig;
struct TimelineCustomerInfo;

class OrderFrameController : public Component {
public:
    void PreloadOrderFood(LevelCollection& level);
    void Init(const TimelineCustomerInfo& order, LevelCollection& level, Customer& customer, bool flip);
    bool IsShowFood() const;
    bool IsProvideAll() const;
    bool IsFinish() const;                           // served, or out of patience
    std::vector<const FoodConfig*> GetDemandFoods() const;       // what he still waits for
    Node* GetFoodNodeByIndex(int index) const;

    float CurrentProcess = 1;                        // his patience; below 0 it is over
    float ProgressCount = 0;                         // the same in hearts
    std::vector<int> DoneFoodList;                   // served since he last paid
    std::vector<int> FreezedOrderFoodIndexList;      // places that are served, or on their way
};
