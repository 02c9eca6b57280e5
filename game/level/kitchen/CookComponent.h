// A stove or a machine. What it cooks burns when nobody takes it, unless it has filled itself.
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
    E_ProcessRawMachine_PlateArea = 1,               // raw food from the hands, and what is done back into them
    E_ProcessRawMachine_SelfArea,
    E_ProcessRawMachine_FoodArea,                    // what is done goes to where that food lies ready
    E_NoInputMachine_FoodArea,                       // fills itself; the same
    E_NoInputMachine_PlateArea,                      // onto the plates
    E_NoInputMachine_SelfArea,                       // into the hands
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
    int GetOutputFood(int foodId) const override;    // raw food that it takes

    bool OnBtnEvent() override;
    bool OnDoubleClick(bool doScale) override;       // throws away what is burnt
    bool Precheck_OnBtnClick() const override { return IsUnlock; }
    bool Precheck_OnBtnEvent() const override;
    bool Precheck_OnDoubleClick() const override;
    void Nod() const override;
    int GetClickWeight() const override { return IsWork() ? 1 : IsIdle() ? 2 : 3; }

    bool StartProcessRawFoodWork(int foodId);        // false when it does not take that, or is busy
    bool Blocked() const;                            // it may not start: another one of its group works
    bool IsProcessRawMachine() const { return CookType <= CookComponentTypeEnum::E_ProcessRawMachine_FoodArea; }
    int Product() const;                             // what lies there done or burnt; 0 = nothing
    int GetCurrentFoodId() const;                    // 0 = empty
    float GetWorkProgress() const;                   // up to 1
    float GetLeftWorkTime() const;                   // seconds

    void SetSpecialPhaseTime(int index, float seconds);   // until it is emptied; 0 cooks, 1 burns
    void InstantWorkForGameGuide();                  // done at once
    void SwitchToSuperCookHalfway();
    void ResetByBoost(float burning);                // burnt food goes, other burns anew from that second
    void OnRevive() { ResetByBoost(0); }

    // -- For a figure that acts out its work
    void SwitchWorkSound(bool plays);
    Vec2 GetAnimNodePos() const;                     // where that stands, in the world
    Node* GetAnimNodeParentNode() const;             // where it lies; null when it only comes by
    Animator* GetCupAnimator() const;                // null when nothing fills up here

    CookComponentTypeEnum CookType = CookComponentTypeEnum::E_ProcessRawMachine_PlateArea;
    bool IsUnlock = false;
    bool IsOverCooked = false;                       // burnt
    const ::CookRegionConfig* CookRegionConfig = nullptr;
    const FoodConfig* CurrentFoodConfig = nullptr;   // what it cooks
    std::vector<Ref<CookComponent>> TriggerCookComponents;   // they are tapped together with this one

private:
    enum class Phase { Idle, Work, Done };

    void FindLook();
    CookComponentTypeEnum FindType() const;
    void BindOthers();
    bool Serve();                                    // what a tap on it alone does
    void StartWork();
    void Finish();
    void Burn(bool counts);
    void Deliver();
    bool StartWithoutFood();                         // false when it does not begin
    bool SharesSocket() const;                       // with the others of its group
    int FormulaOf(const std::vector<int>& formulas) const;
    int Makes(int formulaId) const;
    float CookTime() const;
    float BurnTime() const;                          // below 0: never
    void ShowState();
    void ShowRing();
    void Warn(bool burnsSoon);
    void Sizzle();
    void StopSounds();
    bool InstantWork() const;                        // a boost lets it be done at once
    void ShowInstantWork() const;
    void ShowFoods();
    void ShowFood(Node* picture, int foodId) const;
    void FindSkeletons();
    void PauseSkeletons(bool pause) const;

    LevelCollection* level = nullptr;
    int upgrade = -1;
    Phase phase = Phase::Idle;
    float timeTick = 0;                              // seconds in this phase
    bool IsPause = false, warned = false;
    std::array<float, 2> SpecialPhaseTimes{};
    int workSound = -1, burntSound = -1;
    Ref<Node> look;                                  // of its upgrade
    std::array<Ref<Image>, 3> ring;                  // green, yellow, red
    Ref<Node> pointer;                               // on the ring
    Ref<Node> mask;                                  // drawn beside it, over what lies on it
    std::vector<Ref<Node>> skeletons;                // moving pictures, which begin anew with each food
    Ref<AnimComponent> anim;
    Ref<CookDishComponent> dish;
    Ref<Node> BindScaleNode;                         // nods with it
};

// A second place to tap while something waits to be taken, such as the dish beside a stove.
class CookDishComponent : public BaseComponent {
public:
    void Init(CookComponent& cook, LevelCollection& level);
    bool OnBtnEvent() override { return Waits() && cook->OnBtnEvent(); }
    bool Precheck_OnBtnClick() const override { return cook && cook->Precheck_OnBtnClick(); }
    bool Precheck_OnBtnEvent() const override { return Waits() && cook->Precheck_OnBtnEvent(); }
    int GetClickWeight() const override { return Waits() ? 3 : 0; }

private:
    bool Waits() const { return cook && !cook->IsIdle() && !cook->IsWork(); }
    Ref<CookComponent> cook;
};
