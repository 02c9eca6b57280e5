// Plays the states of a window or a thing by name: "Common_appear", "Idle". See ClipSet.h for how they are written.
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Animations.h"
#include "engine/motion/ClipPlayer.h"

// Switched off it keeps its pose, switched on it goes on. When its node was off meanwhile it begins with its start state.
class Animator : public Component, public Animated {
public:
    ColumnList Columns() const override;

    // The current state is not started anew. False when there is none of that name.
    bool Play(const std::string& state);
    // From a part of its length, 0 to 1, and shows that pose at once; 1 is its last pose.
    bool PlayFrom(const std::string& state, float part);
    // From its start, and then `end`: once, in a later frame, whatever happens. It also comes when the state is replaced or
    // switched off, and when there is no node, animator or state; then the answer is false.
    static bool PlayThen(Node* node, const std::string& state, std::function<void()> end);
    void Advance(float seconds);                     // by hand, also while it is switched off

    const std::string& State() const;                // the current one, also when it has reached its end; empty without one
    float Length() const;                            // of the current state
    float Part() const;                              // how far it is, 0 to 1; a loop counts on
    bool Has(const std::string& state) const { return set && set->Find(state); }
    float LengthOf(const std::string& state) const;  // 1 when there is none

    void SetSpeed(float value) { speed = value; }

protected:
    void Created() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Animate() override;
    void Ended();

    std::string states, start;                       // `start`: played when the node becomes active; empty = none
    float speed = 1;
    std::shared_ptr<const ClipSet> set;
    ClipPlayer player;
    std::function<void()> end;
    int64_t endNotBefore = 0;
};
