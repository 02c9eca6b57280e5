// Where a food lies ready. What customers order lies there only when a machine has filled it up.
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
    bool OnBtnEvent() override;
    bool Precheck_OnBtnClick() const override { return IsUnlock && !flying; }
    bool Precheck_OnBtnEvent() const override;

    bool CheckIsLimitFood(int foodId) const;         // a machine fills that food up here
    bool IsLackLimitFood(int foodId) const;          // and must do so now
    bool ShowLimitFood(int foodId, const BaseComponent& from);       // it does

    bool IsUnlock = false;
    const ::FoodConfig* FoodConfig = nullptr;        // what it hands out
    const ::FoodRegionConfig* FoodRegionConfig = nullptr;

private:
    LevelCollection* level = nullptr;
    void Show();

    Ref<Node> look, flying;                          // `flying`: comes from the machine, and cannot be taken yet
    bool limited = false, full = false;
};
