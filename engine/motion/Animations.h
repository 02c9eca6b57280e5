// What moves by itself each frame, after the tweens: animators, clips, figures and particles.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Ref.h"

#include <cstdint>
#include <functional>
#include <vector>

class Node;

// Beside Component, a base of everything that is animated: it joins when it is switched on and leaves when it is switched off.
class Animated {
protected:
    virtual void Animate() = 0;
    void Join();
    void Leave();

private:
    friend class Animations;
    int place = -1;   // in the list
};

class Animations : public Service<Animations> {
public:
    // Called when everything has moved, in the order raised, and not before the given frame of the clock.
    void Raise(std::function<void()> event, int64_t notBefore = 0);

    // All that is animated below this node stands still, until none is held: a room behind a window. Its tweens go on.
    void Hold(Ref<Node> room) { held = room; }

    static void Step();   // the frame's own call

private:
    friend class Animated;
    struct Event {
        int64_t notBefore;
        std::function<void()> call;
    };
    std::vector<Animated*> all;   // null where one has left
    std::vector<Event> events;
    Ref<Node> held;
};
