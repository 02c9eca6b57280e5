// The bus on which the services below the game report: session, save, network, downloads. Their events are in game/net/SDKEvents.h;
// windows and features talk to one another on a bus of their own.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/MainLoop.h"
#include "game/core/EventBus.h"

class EventManager : public Manager<EventManager>, public EventBus {
public:
    // From any thread; raises the event at the beginning of the next frame.
    template <class Event>
    static void TriggerInMainThread(Event event) {
        MainLoop::Instance().Post([event = std::move(event)] { Instance().Raise(event); });
    }
};
