// A guest's table, with what he paid.
#pragma once

#include "game/level/voziver/BaseComponent.h"

class Customer;

class TableComponent : public BaseComponent {
public:
    void CollectGold();

    ::Customer* Customer = nullptr;                  // who sits there
    Ref<Node> DishgoldTs;                            // where the money lies
    int DishgoldValue = 0, TipValue = 0;             // 0 = it was taken
    Ref<Node> CoinEffect;
};
