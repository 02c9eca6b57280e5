// A plate on the counter, or one of the chef's hands. It holds one food, which may be a dish that ingredients are added to.
#pragma once

#include "game/level/kitchen/BaseComponent.h"

class LevelCollection;
struct PlateRegionConfig;

enum class PlateComponentTypeEnum {
    E_Normal_ToOrder = 1,
    E_ProcessByCook_ToOrder,                         // takes what a stove has made
    E_CombinedRawFood_ToMachine,                     // where foods are put together for a machine
};

class PlateComponent : public BaseComponent {
public:
    void Init(const ::PlateRegionConfig& row, LevelCollection& level);
    void Reset() override { Put(0); }
    Node* GetAnchorNode() const override;
    void RecoverDropFood(int foodId) override { Put(foodId); }
    int GetOutputFood(int foodId) const override { return Combined(CurrentFoodId, foodId); }
    bool HasFood(int foodId) const override { return IsUnlock && CurrentFoodId == foodId; }

    bool OnBtnEvent() override;
    bool OnDoubleClick(bool doScale) override;
    bool Precheck_OnBtnClick() const override { return Ready(); }
    bool Precheck_OnBtnEvent() const override { return Ready(); }
    bool Precheck_OnDoubleClick() const override { return Ready() && CurrentFoodId; }

    // Returns false and changes nothing if the food doesn't go onto this plate. If it comes from a machine, it flies onto an empty plate.
    bool AddChildFood(int foodId, const BaseComponent* from = nullptr);
    bool Accepts(int foodId) const { return Combined(0, foodId) != 0; }   // if the plate were empty
    void Put(int foodId);                            // replaces whatever was there; 0 = empties the plate
    bool DropFood();                                 // into the bin
    void OnRevive();

    PlateComponentTypeEnum PlateType = PlateComponentTypeEnum::E_Normal_ToOrder;
    bool IsUnlock = false;
    int CurrentFoodId = 0;                           // 0 = empty
    const ::PlateRegionConfig* PlateRegionConfig = nullptr;

private:
    int Combined(int current, int foodId) const;     // what they make together here; 0 = they don't go together
    int CombinedWithOne(int current, int part) const;
    std::vector<int> PartsOf(int foodId) const;      // the ingredients of a dish; otherwise the food itself
    bool Ready() const { return IsUnlock && !flying; }
    void Show();
    void Land(bool isDish);

    LevelCollection* level = nullptr;
    double lastHaveFoodTime = -1;                    // when food last landed, on the engine's clock
    Ref<Node> look, flying;                          // `flying`: its food has not landed yet
};
