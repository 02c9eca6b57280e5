// The HUD: the goal, the time, the combo, the boosts. Its check at the end of each step decides when a level is over.
#pragma once

#include "engine/core/Geometry.h"
#include "game/ui/windows/UIWindow.h"

class Customer;
class LevelCollection;

class GameUIController : public UIWindow {
public:
    static GameUIController* Open(LevelCollection& level);
    void Tick(float seconds);
    void Pause();
    void Resume();
    void ResetByGame();

    // -- What it shows as it happens
    void OnPrivideFood(Customer& customer);
    void OnCombo(Customer& customer, int count);
    void OnOrderFinish(Customer& customer);
    void OnCollectGold(Customer& customer);
    virtual void SetProgressValue(int value);        // of the goal
    virtual void ActionWhenCustomerWalkIn(int count);
    void SetComboCount(int count);
    void SetComboProgressValue(float value);         // what is left of the time for the next one, up to 1

    // -- Boosts
    void UseHappyCandy();
    void FlySmallFoodEffect(Vec2 place, std::function<void()> done);   // from its button to a place in the world
    void UseSkates();
    void ReturnMysticalFood();                       // one that was lent comes back
    void RefreshFoodBoostUI();
    void RefreshComboBar();
    void RefreshBoostIconVisible();

    // -- Where its parts are, in the world
    Vec2 GetLimitPos() const;                        // what loses the level
    Vec2 GetLimitAchievePos() const;
    Vec2 GetLimitAchieveIconPos() const;
    Vec2 GetMainTargetGroupPos() const;              // what wins it
    Vec2 GetMainTargetGroupIconPos() const;
    Vec2 GetResidualCustomerGroupPos() const;        // the guests who are left
    Vec2 GetTimerGroupPos() const;

    // -- The hint of early levels
    void ShowGuideArrow(int areaId, Customer* customer);
    void ShowGuideMask(int areaId, Customer* customer);
    void StopGuideShow();

    // Before a level is left or given up: an event may warn. True when it does; then it calls one of the two.
    static bool TryWaringBeforeFailing(LevelCollection& level, std::function<void()> openLast, std::function<void()> leave,
                                       bool failed);

    bool IsGameEnd = false;
};
