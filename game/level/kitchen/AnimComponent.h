// An animated figure that acts out what stoves do, such as a bottle that goes from cup to cup. All stoves whose AnimNode names its node
// share it. It has no effect on cooking times.
#pragma once

#include "engine/core/Geometry.h"
#include "game/level/kitchen/BaseComponent.h"

#include <string>
#include <vector>

class Animator;
class CookComponent;
class LevelCollection;
enum class CookAnimType;

class AnimComponent : public BaseComponent {
public:
    static AnimComponent& AddTo(Node& node, CookAnimType type);

    void TryInit(CookComponent& cook, const LevelCollection& level, int upgrade);
    virtual void CookStartWorkEvent(CookComponent& cook) = 0;
    virtual void CookEndWorkEvent() {}               // may be called repeatedly while finished food waits to be taken
    virtual bool PlaysWorkSound() const { return false; }            // true if it turns the stoves' work sounds on and off itself

    std::vector<Ref<CookComponent>> Cooks;

protected:
    virtual void Begin(Node& /*look*/) {}            // called once, with the node for its upgrade level
    bool StaysIdle() const;                          // true if a boost makes the stoves finish at once
    void Play(const std::string& step) const;

    const LevelCollection* levelCollection = nullptr;
    int upgradeLevel = 0;
    Ref<Animator> animator;
};

// Works or rests, and stays where it is.
class StaticAnimComponent : public AnimComponent {
public:
    void CookStartWorkEvent(CookComponent&) override { CheckAnim(); }
    void CookEndWorkEvent() override { CheckAnim(); }
    void Reset() override;

private:
    void CheckAnim();
    bool working = false;
};

// Visits each working stove once per round, beginning with the one that will finish first.
class MovingAnimComponent : public AnimComponent {
public:
    void CookStartWorkEvent(CookComponent& cook) override;
    void CookEndWorkEvent() override;
    void Reset() override;
    void Pause() override { isPause = true; }
    void Resume() override { isPause = false; }

protected:
    void Begin(Node& look) override;
    void TryStartAnim();                             // goes to the next stove, or back to its own place
    virtual void Visit(CookComponent& cook) = 0;
    virtual void Plan(int count, float longest) = 0; // `count` stoves are working, the last one for `longest` seconds more

    bool isPause = false;

private:
    Vec2 defaultPos;                                 // in the world
    std::vector<Ref<CookComponent>> playedList;      // stoves already visited in this round
};

// Jumps from stove to stove, and spends the same time at each.
class BottleAnimComponent : public MovingAnimComponent {
public:
    void Reset() override;
    void Tick(float seconds) override;

protected:
    void Visit(CookComponent& cook) override;
    void Plan(int count, float longest) override;
    virtual void Show(const std::string& step) { Play(step); }

private:
    float workAnimTime = 0, currentGapAnimTime = 0;  // seconds: left of this visit, and of a full visit
};

// A bottle that fills the cup below it.
class BottleAndCupAnimComponent : public BottleAnimComponent {
protected:
    void Visit(CookComponent& cook) override;
    void Show(const std::string& step) override;

private:
    Ref<Animator> currentCupAnimator;
};

// Lies in a place of its own on each stove.
class SandwichAnimComponent : public BottleAnimComponent {
public:
    void Reset() override;

protected:
    void Begin(Node& look) override;
    void Visit(CookComponent& cook) override;

private:
    Ref<Node> oriParent;
};

// Flies, dips in, stirs and comes up again. The stoves sizzle only while it stirs.
class SpoonAnimComponent : public MovingAnimComponent {
public:
    void Reset() override;
    void Tick(float seconds) override;
    void Pause() override;
    void Resume() override;
    bool PlaysWorkSound() const override { return true; }

protected:
    void Begin(Node& look) override;
    void Visit(CookComponent& cook) override;
    void Plan(int count, float longest) override;

private:
    enum class SpoonAnimState { Idle, Ready, Fly, Drop, Work, Lift };
    void Enter(SpoonAnimState state);
    float TimeOf(SpoonAnimState state) const;
    float CurrentLeftTime() const;                   // of this visit

    SpoonAnimState spoonAnimState = SpoonAnimState::Idle;
    float left = 0;                                  // seconds left of the current step
    float readyTime = 0, dropTime = 0, liftTime = 0;
    float flyTime = 0;                               // seconds of flight in the next visit; stirring takes as long
    float visitTime = 0;                             // the same for the current visit
    Ref<CookComponent> visited;
};
