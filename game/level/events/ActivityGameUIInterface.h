// What activities add to the screen of a level.
#pragma once

#include "engine/core/Component.h"

class Customer;
class LevelCollection;

// A counter for the things that guests leave.
class ActivityGameUIInterface {
public:
    virtual ~ActivityGameUIInterface() = default;
    virtual void FlyCandy(LevelCollection& level, Customer& customer) = 0;   // for each served guest: anything they have left flies here
};

// An activity with its own levels can show this in place of the usual goal bar.
class ActivityGoalBar : public Component {
public:
    virtual void SetProgressValue(int value) = 0;
    virtual void ActionWhenCustomerWalkIn(int /*count*/) {}   // `count`: guests so far
};
