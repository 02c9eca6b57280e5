// Moves animators, clips, figures and particles in each frame, after the tweens.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Ref.h"

#include <cstdint>
#include <functional>
#include <vector>

class Node;

// The second base, besides Component, of everything animated. Such classes call Join when enabled, and Leave when disabled.
class Animated {
protected:
    virtual void Animate() = 0;
    virtual bool Settling() const { return false; }   // done in a moment, so it isn't paused
    void Join();
    void Leave();

private:
    friend class Animations;
    int place = -1;   // index in Animations::all, or -1
};

class Animations : public Service<Animations> {
public:
    // Calls `event` when everything has moved, in the order of these calls. `notBefore`: the first Clock::Frame in which that may be.
    void Raise(std::function<void()> event, int64_t notBefore = 0);

    // Stops all that is animated below this node, like a room behind a window, until called with null. Tweens go on, pressed buttons
    // spring back, figures still reach a new animation's first pose, and a state that Animator::PlayThen has started ends.
    void PauseBelow(Ref<Node> room) { pausedRoot = room; }

    static void Step();   // called once a frame

private:
    friend class Animated;
    struct Event {
        int64_t notBefore;
        std::function<void()> call;
    };
    std::vector<Animated*> all;   // null where one has left
    std::vector<Event> events;
    Ref<Node> pausedRoot;
};
