// A guest's table: the chef serves there, and the guest leaves the money on it.
#pragma once

#include "engine/core/Geometry.h"
#include "game/level/kitchen/BaseComponent.h"

#include <string>

class Customer;
class LevelCollection;

class TableComponent : public BaseComponent {
public:
    void Init(int number, LevelCollection& level);   // from 1; it belongs to the seat of that number
    void Reset() override;                           // clears the table and forgets its guest
    bool IsWork() const override { return true; }

    bool OnBtnClick(bool doScale) override;          // collects the money if there is some, and returns false then
    bool OnBtnEvent() override;
    bool Precheck_OnBtnClick() const override { return true; }
    bool Precheck_OnBtnEvent() const override;       // whether the chef has something for the guest

    void SetGold(int gold, int tip);                 // adds the payment for an order
    void CollectGold();
    void OnStroke(Vec2 from, Vec2 to);               // a finger passing over the money collects it; in pixels
    void OnCollectGold();                            // clears the table once the money has been counted

    ::Customer* Customer = nullptr;                  // who sits there, or has left money there
    Ref<Node> DishgoldTs;                            // where the money lies
    Node* GoldRootTs() const;                        // parent of all pictures of money; hidden if there is none
    int DishgoldValue = 0, TipValue = 0;             // 0 = none, or collected
    float GoldTime = 0;                              // when it was put down, on the engine's clock
    Ref<Node> CoinEffect;

private:
    std::vector<Node*> MovingParts() const override; // the guest's bubble
    void Clear();

    LevelCollection* level = nullptr;
    std::string seatName;
    int seatIndex = 0;
};

// Throws away the food in one of the chef's hands, and takes its price off the coins earned in the level; a mystery food costs nothing.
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
