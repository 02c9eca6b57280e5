// What an activity adds to the screen of a level: it counts the things that guests leave.
#pragma once

class Customer;
class LevelCollection;

class ActivityGameUIInterface {
public:
    virtual ~ActivityGameUIInterface() = default;
    virtual void FlyCandy(LevelCollection& level, Customer& customer) = 0;   // one flies from the guest to the counter
};
