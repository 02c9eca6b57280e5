// Plays movements of the nodes below it by name, like "Common_appear" or "Idle". See ClipSet.h for how they are written.
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Animations.h"
#include "engine/motion/ClipPlayer.h"

// While disabled it keeps its pose, and then goes on. If its node was inactive in between, it begins again with its start state.
class Animator : public Component, public Animated {
public:
    ColumnList Columns() const override;

    // Does nothing if this is the current state already. Returns false if there is no such state.
    bool Play(const std::string& state);
    // Starts at a part of the state's length, 0 to 1, and shows that pose at once; 1 is the last pose, in a loop the first.
    bool PlayFrom(const std::string& state, float part);
    // Plays a state from its start, then calls `end`: exactly once, in a later frame, even if the state is replaced or the animator
    // disabled. Without a node, an enabled animator or the state, returns false and still calls `end`.
    static bool PlayThen(Node* node, const std::string& state, std::function<void()> end);
    void Advance(float seconds);                     // works even while it is disabled

    const std::string& State() const;                // the current one, even after its end; empty if none
    float Length() const;                            // of the current state
    float Progress() const;                          // 0 to 1, more in later rounds of a loop; 1 if there is no state
    bool Has(const std::string& state) const { return set && set->Find(state); }
    float LengthOf(const std::string& state) const;  // 1 if there is no such state

    void SetSpeed(float value) { speed = value; }

protected:
    void Created() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Animate() override;
    bool Settling() const override { return end != nullptr; }   // somebody waits for it
    void Ended();

    std::string states, start;                       // `start`: played when the node becomes active; empty = none
    float speed = 1;
    std::shared_ptr<const ClipSet> set;
    ClipPlayer player;
    std::function<void()> end;
    int64_t endNotBefore = 0;
};
