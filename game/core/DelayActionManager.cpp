/*
 * Delays an action under a key, and a new call with that key replaces the one still waiting. With
 * 300 ms and calls at 0 and 200, only the second action runs, at about 500.
 */
#include "game/core/DelayActionManager.h"

#include "engine/data/MainLoop.h"

void DelayActionManager::DebounceInMainThread(const std::string& key, int timeMs, std::function<void()> action) {
    if (key.empty() || !action) return;
    if (timeMs <= 0) return action();
    float seconds = static_cast<float>(timeMs) / 1000;
    // Posting moves the work on pending to the main loop.
    MainLoop::Instance().Post([this, key, seconds, action = std::move(action)] { Schedule(key, seconds, action); });
}

void DelayActionManager::Schedule(const std::string& key, float seconds, std::function<void()> action) {
    Stop(pending[key]);
    pending[key] = Run(RunLater(key, seconds, std::move(action)));
}

Routine DelayActionManager::RunLater(std::string key, float seconds, std::function<void()> action) {
    co_await RealSeconds(seconds);
    pending.erase(key);   // first, so that the action can use the key again
    action();
}
