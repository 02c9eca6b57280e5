// The bus on which windows and features tell one another what has changed. An event is a struct of its own:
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
    // Lasts as long as the subscription.
    template <class Event>
    [[nodiscard]] static Subscription Listen(std::function<void(const Event&)> handler) {
        return Instance().bus.Listen<Event>(std::move(handler));
    }
    template <class Handler>
    [[nodiscard]] static Subscription Listen(Handler handler) {
        return Instance().bus.Listen(std::move(handler));
    }

    // Told in the next frame, in the order raised; what a handler raises meanwhile still comes in that frame. False, and
    // forgotten, when nobody listens now.
    template <class Event>
    static bool Raise(Event event) {
        EventDispatcher& self = Instance();
        if (!self.bus.Heard<Event>()) return false;
        self.queue.push_back([&self, event = std::move(event)] { self.bus.Raise(event); });
        return true;
    }
    // Runs when all that was raised so far has been told.
    static void Then(std::function<void()> action) { Instance().queue.push_back(std::move(action)); }

private:
    void Step() override;

    EventBus bus;
    std::deque<std::function<void()>> queue;
};

// The device was turned, or whoever listens is to lay itself out for the first time.
struct ScreenOrientationChangedEvent {};
