// A guest's table: the chef serves there, and the guest leaves his money on it.
#pragma once

#include "engine/core/Geometry.h"
#include "game/level/kitchen/BaseComponent.h"

#include <string>

class Customer;
class LevelCollection;

class TableComponent : public BaseComponent {
public:
    void Init(int number, LevelCollection& level);   // from 1; it belongs to the seat of that number
    void Reset() override;                           // nobody sits there any more
    bool IsWork() const override { return true; }

    bool OnBtnClick(bool doScale) override;          // takes the money when there is some
    bool OnBtnEvent() override;
    bool Precheck_OnBtnClick() const override { return true; }
    bool Precheck_OnBtnEvent() const override;       // the chef has something for the guest

    void SetGold(int gold, int tip);                 // an order is paid
    void CollectGold();                              // the player takes it
    void OnStroke(Vec2 from, Vec2 to);               // so the player does with a finger that passes over it; pixels
    void OnCollectGold();                            // it was counted

    ::Customer* Customer = nullptr;                  // who sits there
    Ref<Node> DishgoldTs;                            // where the money lies
    Node* GoldRootTs() const;                        // all of it: hidden when there is none
    int DishgoldValue = 0, TipValue = 0;             // 0 = it was taken
    float GoldTime = 0;                              // when it was put down, on the engine's clock
    Ref<Node> CoinEffect;

private:
    void Clear();

    LevelCollection* level = nullptr;
    std::string seatName;
    int seatIndex = 0;
};

// Takes what is in one of the chef's hands, and what it was worth.
class DustbinComponent : public BaseComponent {
public:
    void Init(LevelCollection& level);
    bool IsWork() const override { return true; }
    bool OnBtnEvent() override;
    bool Precheck_OnBtnClick() const override { return true; }
    bool Precheck_OnBtnEvent() const override { return true; }

private:
    void Charge(int price);
    void ShowPrices();

    LevelCollection* level = nullptr;
    std::string prices;                              // of what was just thrown away, a line each
};
