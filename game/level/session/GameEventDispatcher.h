// The event bus inside a level. Listeners are called at once, inside Dispatch.
//
//     GameEventDispatcher::Dispatch(ProvideFoodEvent{foodId, customer});
//     Keep(GameEventDispatcher::Listen([this](const GamePauseEvent&) { Pause(); }));
#pragma once

#include "engine/core/Manager.h"
#include "game/core/EventBus.h"
#include "game/level/session/GameEvents.h"

class GameEventDispatcher : public Manager<GameEventDispatcher> {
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

    template <class Event>
    static void Dispatch(const Event& event) {
        Instance().bus.Raise(event);
    }

private:
    EventBus bus;
};
