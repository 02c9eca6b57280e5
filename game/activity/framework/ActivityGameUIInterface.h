// What activities add to the screen of a level.
#pragma once

#include "engine/core/Component.h"

class Customer;
class LevelCollection;

// Counts the things that guests leave.
class ActivityGameUIInterface {
public:
    virtual ~ActivityGameUIInterface() = default;
    virtual void FlyCandy(LevelCollection& level, Customer& customer) = 0;   // one flies from the guest to the counter
};

// In a level of its own it may take the place of the bar that shows the goal.
class ActivityGoalBar : public Component {
public:
    virtual void SetProgressValue(int value) = 0;
    virtual void ActionWhenCustomerWalkIn(int /*count*/) {}   // so many guests have come
};
