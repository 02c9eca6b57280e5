// A stove or a machine. Finished food burns if nobody takes it, except in machines that fill themselves, or with a boost against it.
#pragma once

#include "game/level/kitchen/BaseComponent.h"

#include <array>
#include <string>

class AnimComponent;
class Animator;
class CookDishComponent;
class Image;
class LevelCollection;
struct CookRegionConfig;
struct FoodConfig;

enum class CookComponentTypeEnum {
    E_ProcessRawMachine_PlateArea = 1,               // takes raw food from the chef's hands and returns the finished food to them
    E_ProcessRawMachine_SelfArea,                    // the same for combined food that guests get as it is
    E_ProcessRawMachine_FoodArea,                    // finished food goes to the FoodComponent for it
    E_NoInputMachine_FoodArea,                       // fills itself; finished food goes to the FoodComponent for it
    E_NoInputMachine_PlateArea,                      // fills itself; finished food goes onto the plates
    E_NoInputMachine_SelfArea,                       // fills itself; finished food goes into the chef's hands
};

class CookComponent : public BaseComponent {
public:
    void Init(const ::CookRegionConfig& row, LevelCollection& level);
    void Reset() override;
    void Pause() override;
    void Resume() override;
    void Tick(float seconds) override;
    bool IsIdle() const override { return phase == Phase::Idle; }
    bool IsWork() const override { return phase == Phase::Work; }
    Node* GetAnchorNode() const override;
    void RecoverDropFood(int foodId) override;
    int GetOutputFood(int foodId) const override;    // for raw food; 0 = it doesn't take that
    bool HasFood(int foodId) const override { return Product() == foodId; }

    bool OnBtnEvent() override;
    bool OnDoubleClick(bool doScale) override;       // throws away burnt food; E_ProcessRawMachine_SelfArea: any finished food
    bool Precheck_OnBtnClick() const override { return IsUnlock; }
    bool Precheck_OnBtnEvent() const override;
    bool Precheck_OnDoubleClick() const override;
    int GetClickWeight() const override { return IsWork() ? 1 : IsIdle() ? 2 : 3; }

    bool StartProcessRawFoodWork(int foodId);        // false when it does not take that, is busy, locked or Blocked()
    bool Blocked() const;                            // can't start, because another stove of its group is in use
    bool IsProcessRawMachine() const { return CookType <= CookComponentTypeEnum::E_ProcessRawMachine_FoodArea; }
    int Product() const;                             // the finished or burnt food in it; 0 = none
    int GetCurrentFoodId() const;                    // 0 = empty, which machines that fill themselves never are
    float GetWorkProgress() const;                   // up to 1
    float GetLeftWorkTime() const;                   // seconds

    void SetSpecialPhaseTime(int index, float seconds);   // until it is emptied; index 0: time to cook, 1: time to burn
    void InstantWorkForGameGuide();                  // holds finished food at once
    void SwitchToSuperCookHalfway();
    void ResetByBoost(float burning);                // removes burnt food; for finished food, the time to burn restarts at `burning`
    void OnRevive() { ResetByBoost(0); }

    // -- For a figure that acts out its work
    void SwitchWorkSound(bool plays);
    Vec2 GetAnimNodePos() const;                     // where the figure works, in the world
    Node* GetAnimNodeParentNode() const;             // the figure's parent while it works here; null if it keeps its own
    Animator* GetCupAnimator() const;                // null if there is no cup to fill

    CookComponentTypeEnum CookType = CookComponentTypeEnum::E_ProcessRawMachine_PlateArea;
    bool IsUnlock = false;
    bool IsOverCooked = false;                       // burnt
    const ::CookRegionConfig* CookRegionConfig = nullptr;
    const FoodConfig* CurrentFoodConfig = nullptr;   // what it cooks
    std::vector<Ref<CookComponent>> TriggerCookComponents;   // they are tapped together with this one

private:
    enum class Phase { Idle, Work, Done };

    std::vector<Node*> MovingParts() const override;
    void FindLook();
    CookComponentTypeEnum FindType() const;
    void FindLinkedNodes();
    bool HandleTap();                                // without TriggerCookComponents; false if food only goes to a FoodComponent
    void StartWork();
    void Finish();
    void Burn(bool counts);
    void Deliver();
    bool StartWithoutFood();                         // false when it does not begin
    bool SharesSocket() const;                       // only one stove of its group may be in use
    int FormulaOf(const std::vector<int>& formulas) const;
    int ProductOf(int formulaId) const;
    float CookTime() const;
    float BurnTime() const;                          // below 0: never
    void ShowState();
    void ShowRing();
    void Warn(bool burnsSoon);
    void Sizzle();
    void StopSounds();
    bool WorksInstantly() const;                     // a boost makes it finish at once
    void ShowInstantWork() const;
    void ShowFoods();
    void ShowFood(Node* picture, int foodId) const;
    void FindSkeletons();
    void PauseSkeletons(bool pause) const;

    LevelCollection* level = nullptr;
    int upgrade = -1;
    Phase phase = Phase::Idle;
    float timeTick = 0;                              // seconds in this phase
    bool isPause = false, warned = false;
    std::array<float, 2> specialPhaseTimes{};
    int workSound = -1, burntSound = -1;
    Ref<Node> look;                                  // the node for its upgrade level
    std::array<Ref<Image>, 3> ring;                  // green, yellow, red
    Ref<Node> pointer;                               // on the ring
    Ref<Node> mask;                                  // sibling node, drawn over the food in the stove
    std::vector<Ref<Node>> skeletons;                // animated pictures, restarted for each food
    Ref<AnimComponent> anim;
    Ref<CookDishComponent> dish;
    Ref<Node> bindScaleNode;                         // sinks and nods with it
};

// A second place to tap while something waits to be taken, such as the dish beside a stove.
class CookDishComponent : public BaseComponent {
public:
    void Init(CookComponent& cook, LevelCollection& level);
    bool OnBtnEvent() override { return HasFoodToTake() && cook->OnBtnEvent(); }
    bool Precheck_OnBtnClick() const override { return cook && cook->Precheck_OnBtnClick(); }
    bool Precheck_OnBtnEvent() const override { return HasFoodToTake() && cook->Precheck_OnBtnEvent(); }
    int GetClickWeight() const override { return HasFoodToTake() ? 3 : 0; }

private:
    bool HasFoodToTake() const { return cook && !cook->IsIdle() && !cook->IsWork(); }
    Ref<CookComponent> cook;
};
