// A guest's table, with what he paid.
#pragma once

#include "game/level/voziver/BaseComponent.h"

class Customer;

class TableComponent : public BaseComponent {
public:
    void SetGlod(int gold, int tip);                 // an order is paid
    void CollectGold();                              // the player takes it
    void OnCollectGold();                            // it was counted

    ::Customer* Customer = nullptr;                  // who sits there
    Ref<Node> DishgoldTs;                            // where the money lies
    int DishgoldValue = 0, TipValue = 0;             // 0 = it was taken
    Ref<Node> CoinEffect;
};
