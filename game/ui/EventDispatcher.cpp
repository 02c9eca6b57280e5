/*
 * Runs queued deliveries until none is left, including those added meanwhile.
 */
#include "game/ui/EventDispatcher.h"

void EventDispatcher::Step() {
    while (!queue.empty()) {
        std::function<void()> deliver = std::move(queue.front());
        queue.pop_front();
        deliver();
    }
}
