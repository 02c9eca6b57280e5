// A figure that acts out what stoves do, such as a bottle that goes from cup to cup. The stoves that name its node in AnimNode
// share it. It only shows: how long they take is theirs.
#pragma once

#include "engine/core/Geometry.h"
#include "game/level/kitchen/BaseComponent.h"

#include <string>
#include <vector>

class Animator;
class CookComponent;
class LevelCollection;

class AnimComponent : public BaseComponent {
public:
    static AnimComponent& AddTo(Node& node, int animType);            // the kind that tables call AnimType

    void TryInit(CookComponent& cook, const ::LevelCollection& level, int upgrade);
    virtual void CookStartWorkEvent(CookComponent& cook) = 0;
    virtual void CookEndWorkEvent() {}               // again and again while one of them waits for somebody to take what it made
    virtual bool PlaysWorkSound() const { return false; }            // then the stoves don't

    std::vector<Ref<CookComponent>> Cooks;

protected:
    virtual void Begin(Node& /*look*/) {}            // it serves its first stove; `look` is that of its upgrade level
    bool Rests() const;                              // a boost lets everything be done at once
    void Play(const std::string& step) const;

    const ::LevelCollection* LevelCollection = nullptr;
    int Level = 0;
    Ref<::Animator> Animator;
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

// Goes from stove to stove: to each that works once, first to the one that is done first.
class MovingAnimComponent : public AnimComponent {
public:
    void CookStartWorkEvent(CookComponent& cook) override;
    void CookEndWorkEvent() override;
    void Reset() override;
    void Pause() override { IsPause = true; }
    void Resume() override { IsPause = false; }

protected:
    void Begin(Node& look) override;
    void TryStartAnim();                             // to the next one, or back to its own place
    virtual void Visit(CookComponent& cook) = 0;
    virtual void Plan(int count, float longest) = 0; // so many work now, and the last one for that many seconds

    bool IsPause = false;

private:
    Vec2 DefaultPos;                                 // in the world
    std::vector<Ref<CookComponent>> PlayedList;      // where it has been in this round
};

// Jumps, and shares the time equally.
class BottleAnimComponent : public MovingAnimComponent {
public:
    void Reset() override;
    void Tick(float seconds) override;

protected:
    void Visit(CookComponent& cook) override;
    void Plan(int count, float longest) override;
    virtual void Show(const std::string& step) { Play(step); }

private:
    float WorkAnimTime = 0, CurrentGapAnimTime = 0;  // seconds: left of this visit, and of a whole one
};

// The cup under it fills up.
class BottleAndCupAnimComponent : public BottleAnimComponent {
protected:
    void Visit(CookComponent& cook) override;
    void Show(const std::string& step) override;

private:
    Ref<::Animator> CurrentCupAnimator;
};

// Lies in a place of its own on each stove.
class SandwichAnimComponent : public BottleAnimComponent {
public:
    void Reset() override;

protected:
    void Begin(Node& look) override;
    void Visit(CookComponent& cook) override;

private:
    Ref<Node> OriParent;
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
    float left = 0;                                  // seconds of this step
    float ReadyTime = 0, DropTime = 0, LiftTime = 0;
    float FlyTime = 0;                               // of the next visit; it stirs for as long
    float visitTime = 0;                             // the same for this one
    Ref<CookComponent> visited;
};
