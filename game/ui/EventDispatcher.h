// The bus on which windows and features tell one another what has changed. Each kind of event is a struct:
//
//     struct CoinChangedEvent { int WorldId = 0; int CurrentNumber = 0; };
//     EventDispatcher::Raise(CoinChangedEvent{1, 250});
//     Keep(EventDispatcher::Listen([this](const CoinChangedEvent& coins) { Show(coins); }));
#pragma once

#include "engine/core/Manager.h"
#include "game/core/EventBus.h"

#include <deque>

class EventDispatcher : public Manager<EventDispatcher> {
public:
    // The handler stays registered as long as the returned subscription lives.
    template <class Event>
    [[nodiscard]] static Subscription Listen(std::function<void(const Event&)> handler) {
        return Instance().bus.Listen<Event>(std::move(handler));
    }
    template <class Handler>
    [[nodiscard]] static Subscription Listen(Handler handler) {
        return Instance().bus.Listen(std::move(handler));
    }

    // Delivered at the dispatcher's next step, in the order raised; events raised by a handler follow in the same step.
    // Returns false and drops the event if nobody is listening now.
    template <class Event>
    static bool Raise(Event event) {
        EventDispatcher& self = Instance();
        if (!self.bus.HasListeners<Event>()) return false;
        self.queue.push_back([&self, event = std::move(event)] { self.bus.Raise(event); });
        return true;
    }
    // Runs `action` once all events raised so far have been delivered.
    static void RunAfterEvents(std::function<void()> action) { Instance().queue.push_back(std::move(action)); }

private:
    void Step() override;

    EventBus bus;
    std::deque<std::function<void()>> queue;
};

// The screen has been rotated. Nothing raises this yet, as a desktop's window doesn't rotate.
struct ScreenOrientationChangedEvent {};
