// The HUD: the goal, the time, the guests, the combo, the boosts. It also sees when time or guests have run out, and ends the
// level.
#pragma once

#include "engine/motion/Tween.h"
#include "game/level/session/LevelGoals.h"
#include "game/level/windows/BoostButtons.h"
#include "game/level/windows/ScoreFlights.h"
#include "game/ui/windows/UIWindow.h"
#include "views/GameUIView.h"

class ActivityGameUIInterface;
class ActivityGoalBar;
class Customer;
class GuideArrow;
class LevelCollection;

class GameUIController : public WindowOf<GameUIView> {
public:
    static GameUIController* Open(LevelCollection& level);
    static bool IsCovered();                         // by a window that keeps the player from cooking; the level stands still below it
    void Tick(float seconds);                        // in each frame of a level that runs
    void Pause();
    void Resume();
    void ResetByGame();                              // when the level restarts
    void SlideOut();                                 // when it ends: the counters and boosts leave as they came, and the window closes
    void ForceRefresh();                             // when time or guests were added during a pause

    // -- What it shows as it happens
    void OnProvideFood(Customer& customer) { flights->OnProvideFood(customer); }
    void OnCombo(Customer& customer, int count) { flights->OnCombo(customer, count); }
    void OnOrderFinish(Customer& customer) { flights->OnOrderFinish(customer); }
    void OnCollectGold(Customer& customer) { flights->OnCollectGold(customer); }
    void FlySmallFoodEffect(Vec2 toWorld, std::function<void()> done) { flights->FlySmallFoodEffect(toWorld, std::move(done)); }
    void SetProgressValue(int value);                // of the goal
    void ActionWhenCustomerWalkIn(int count);        // `count` guests have come so far
    void SetComboCount(int count);
    void SetComboProgressValue(float value);         // what is left of the time for the next dish, up to 1
    void ResetComboUI();

    // -- Boosts
    void UseHappyCandy() { boosts->UseHappyCandy(); }
    void UseSkates() { boosts->UseSkates(); }
    void ReturnMysticalFood() { boosts->ReturnMysticalFood(); }   // when a lent one has left the chef's hands
    void RefreshFoodBoostUI() { boosts->RefreshFoodBoostUI(); }

    // -- Where its parts are, in the world
    Vec2 GetLimitPos() const { return view.LimitTransform->World(); }               // what loses the level
    Vec2 GetLimitAchievePos() const { return view.LimitAchieveTransform->World(); }
    Vec2 GetLimitAchieveIconPos() const { return view.LimitAchieveIconTransform->World(); }
    Vec2 GetMainTargetGroupPos() const { return view.MainTargetGroupTransform->World(); }   // what wins it
    Vec2 GetMainTargetGroupIconPos() const { return view.IconGroupTransform->World(); }
    Vec2 GetResidualCustomerGroupPos() const { return view.ResidualCustomerGroupTransform->World(); }   // the guests who are left
    Vec2 GetTimerGroupPos() const { return view.TimerGroupTransform->World(); }

    // -- What guides point at
    Node& FlyGoalTS() const { return *view.IconGroupTransform; }
    Node& GameTimeIconTs() const { return *view.TimerIconTransform; }
    Node& ComboRootTs() const { return *view.ComboTransform; }
    Node& HappyCandyTS() const { return *view.Boost1Transform; }
    Node& MysticalFoodTS() const { return *view.Boost2Transform; }
    Node& SkatesTS() const { return *view.Boost3Transform; }
    void CheckGuideClickHole(int hole) { boosts->CheckGuideClickHole(hole); }

    // -- The hint of early levels, at the guest's bubble (area 1), a place in the kitchen or one of the chef's hands
    void ShowGuideArrow(int areaId, Customer* customer);
    void ShowGuideMask(int areaId, Customer* customer);          // darkens what lies around it
    void StopGuideShow();

    std::string GetCollectionCustomersForDebug() const;

    ::LevelCollection* LevelCollection = nullptr;
    std::vector<ActivityGameUIInterface*> ActivityGameUIs;
    // The counter of smiles. An event that has one sets it (LevelPartInterface::MakeCounter).
    Ref<Node> FlySmileTargetTS;
    Ref<Label> CollectionRankCount;

protected:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void OnPause(bool paused) override;
    void Resized() override;

private:
    void Init(::LevelCollection& level);
    void PrivateInit();                              // the goal and the limit of this level
    void InitActivity();                             // the counters of events
    void RefreshRemainCount();
    void ShowTime(float remaining, float total);
    void SwitchTimeSound(bool on);
    GlobalLimitType WhatRanOut() const;              // None while there are time and guests
    Routine CheckEnd();
    void ShowGoalReachedTip() const;
    bool MayPause() const;
    void OnClickPauseBtn();
    bool AskBeforeQuitting();                        // false: the game ends at once
    void BackButtonCallBack();
    Vec2 GuidePoint(int areaId, Customer* customer) const;
    static Tween AnimateFill(Image& bar, float part);

    Ref<BoostButtons> boosts;
    Ref<ScoreFlights> flights;
    Ref<ActivityGoalBar> goalBar;                    // an event's own bar, in place of the common one
    Ref<GuideArrow> guideArrow;
    Tween progress, limitProgress;
    bool isPause = false;
    bool clockWarning = false;
    int soundId = -1;                                // of the ticking clock
    float unfocusedTime = 0;                         // seconds since the player left the game's window
    int64_t shownSeconds = -1;
    int shownGuests = -1, shownScore = 0;
};
