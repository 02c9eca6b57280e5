// Passes events from senders to listeners. Each kind of event is a struct of its own.
#pragma once

#include "engine/core/Signal.h"

#include <memory>
#include <typeindex>
#include <unordered_map>

class EventBus {
public:
    template <class Event>
    [[nodiscard]] Subscription Listen(std::function<void(const Event&)> handler) {
        std::shared_ptr<AnySignal>& signal = SignalOf(typeid(Event));
        if (!signal) signal = std::make_shared<Signal<const Event&>>();
        return static_cast<Signal<const Event&>&>(*signal).Add(std::move(handler));
    }

    // The handler names its event: Listen([this](const GameEndEvent&) { ... })
    template <class Handler>
    [[nodiscard]] Subscription Listen(Handler handler) {
        return Listen(std::function(std::move(handler)));
    }

    // Runs the handlers now, in the order in which they began to listen. Returns false if there are none.
    template <class Event>
    bool Raise(const Event& event) {
        std::shared_ptr<AnySignal> signal = FindSignal(typeid(Event));
        if (signal) static_cast<Signal<const Event&>&>(*signal)(event);
        return signal != nullptr;
    }

    // Whether anybody listens.
    template <class Event>
    bool HasListeners() const { return FindSignal(typeid(Event)) != nullptr; }

private:
    std::shared_ptr<AnySignal>& SignalOf(const std::type_info& event);          // null until somebody listens
    std::shared_ptr<AnySignal> FindSignal(const std::type_info& event) const;   // null if nobody listens

    std::unordered_map<std::type_index, std::shared_ptr<AnySignal>> signals;
};
