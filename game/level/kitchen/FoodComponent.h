// A place where the chef picks up one kind of food. Food that a machine makes is there only once the machine has filled the place.
#pragma once

#include "game/level/kitchen/BaseComponent.h"

class LevelCollection;
struct FoodConfig;
struct FoodRegionConfig;

class FoodComponent : public BaseComponent {
public:
    void Init(const FoodRegionConfig& row, LevelCollection& level);
    void Reset() override;
    Node* GetAnchorNode() const override;
    bool HasFood(int foodId) const override;
    bool OnBtnEvent() override;
    bool Precheck_OnBtnClick() const override { return IsUnlock && !flying; }
    bool Precheck_OnBtnEvent() const override;

    bool CheckIsLimitFood(int foodId) const;         // whether a machine fills this place with that food
    bool IsLackLimitFood(int foodId) const;          // the same, and the place is empty
    bool ShowLimitFood(int foodId, const BaseComponent& from);       // fills it; false if it isn't empty, or not for that food

    bool IsUnlock = false;
    const ::FoodConfig* FoodConfig = nullptr;        // what it hands out
    const ::FoodRegionConfig* FoodRegionConfig = nullptr;

private:
    LevelCollection* level = nullptr;
    void Show();

    Ref<Node> look, flying;                          // `flying`: comes from the machine, and cannot be taken yet
    bool limited = false, full = false;
};
