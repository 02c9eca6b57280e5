// Carries events, each a struct of its own, from whoever raises them to whoever listens to their kind.
#pragma once

#include "engine/core/Signal.h"

#include <memory>
#include <typeindex>
#include <unordered_map>

class EventBus {
public:
    template <class Event>
    [[nodiscard]] Subscription Listen(std::function<void(const Event&)> handler) {
        std::shared_ptr<void>& signal = signals[typeid(Event)];
        if (!signal) signal = std::make_shared<Signal<const Event&>>();
        return static_cast<Signal<const Event&>*>(signal.get())->Add(std::move(handler));
    }

    // The handler names its event: Listen([this](const GameEndEvent&) { ... })
    template <class Handler>
    [[nodiscard]] Subscription Listen(Handler handler) {
        return Listen(std::function(std::move(handler)));
    }

    // Runs the handlers now, in the order in which they began to listen. False when there were none.
    template <class Event>
    bool Raise(const Event& event) {
        auto found = signals.find(typeid(Event));
        if (found == signals.end()) return false;
        std::shared_ptr<void> kept = found->second;
        auto& signal = *static_cast<Signal<const Event&>*>(kept.get());
        if (signal.Empty()) return false;
        signal(event);
        return true;
    }

    // Whether anybody listens.
    template <class Event>
    bool Heard() const {
        auto found = signals.find(typeid(Event));
        return found != signals.end() && !static_cast<Signal<const Event&>*>(found->second.get())->Empty();
    }

private:
    std::unordered_map<std::type_index, std::shared_ptr<void>> signals;
};
