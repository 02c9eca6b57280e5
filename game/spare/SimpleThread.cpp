#include "game/spare/SimpleThread.h"

#include "engine/core/Signal.h"

void SimpleThread::Add(std::function<void()> action) {
    std::lock_guard guard(lock);
    handlerQueue.push_back(std::move(action));
    changed.notify_one();
}

void SimpleThread::Abort() {
    {
        std::lock_guard guard(lock);
        alive = false;
        changed.notify_one();
    }
    if (thread.joinable()) thread.join();
}

void SimpleThread::Work() {
    while (true) {
        std::function<void()> action;
        {
            std::unique_lock guard(lock);
            changed.wait(guard, [this] { return !alive || !handlerQueue.empty(); });
            if (!alive) return;
            action = std::move(handlerQueue.front());
            handlerQueue.pop_front();
        }
        Guarded("an action on a thread of its own", action);
    }
}
