/*
 * Moves everything that has joined once a frame, then calls the events that are due. Each object
 * knows its index in the list, so that leaving just puts null there, even in the middle of a step;
 * Step closes the gaps afterwards and corrects the indices.
 */
#include "engine/motion/Animations.h"

#include "engine/core/Clock.h"
#include "engine/core/Node.h"
#include "engine/core/Signal.h"

void Animated::Join() {
    if (place >= 0) return;
    auto& all = Animations::Instance().all;
    place = static_cast<int>(all.size());
    all.push_back(this);
}

void Animated::Leave() {
    if (place >= 0) Animations::Instance().all[std::exchange(place, -1)] = nullptr;
}

void Animations::Raise(std::function<void()> event, int64_t notBefore) { events.push_back({notBefore, std::move(event)}); }

void Animations::Step() {
    Animations& self = Instance();
    auto still = [&self](Animated* each) {
        auto* component = self.pausedRoot ? dynamic_cast<Component*>(each) : nullptr;
        return component && !each->Settling() && component->Owner().IsBelow(*self.pausedRoot);
    };
    // By index: animations activate and deactivate nodes, which changes the list.
    for (size_t i = 0; i < self.all.size(); ++i) {
        // The size is read anew in each round, so what joins during the loop still moves in this
        // frame.
        Animated* each = self.all[i];
        if (each && !still(each)) Guarded("animation", [each] { each->Animate(); });
    }
    size_t kept = 0;
    for (Animated* each : self.all) {
        if (!each) continue;
        each->place = static_cast<int>(kept);
        self.all[kept++] = each;
    }
    self.all.resize(kept);

    int64_t frame = Clock::Instance().Frame();
    // Events raised by these calls go into the emptied list and wait for the next step, as do
    // those that aren't due.
    for (Event& event : std::exchange(self.events, {})) {
        if (event.notBefore > frame) {
            self.events.push_back(std::move(event));
            continue;
        }
        Guarded("animation event", event.call);
    }
}
