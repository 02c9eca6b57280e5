// A small kitchen that runs by itself: guests come and order, the chef cooks and serves.
#pragma once

#include "engine/core/Component.h"

#include <memory>

class KitchenView;

class DemoKitchen : public Component {
public:
    ~DemoKitchen() override;
    static void Open();

protected:
    void Created() override;
    void Step() override;

private:
    struct Guest;

    Routine Seat(int seat);                  // one guest after the other
    Routine Work();                          // the chef's day
    Routine Cook(int dish);
    Routine WalkTo(float x);
    void Earn(int coins, Vec2 from);

    std::unique_ptr<KitchenView> view;
    std::vector<std::unique_ptr<Guest>> guests;
    int shownCoins = 0;
    float time = 0, narrow = 1;
};
