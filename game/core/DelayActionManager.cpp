#include "game/core/DelayActionManager.h"

void DelayActionManager::DebounceInMainThread(const std::string& key, int timeMs, std::function<void()> action) {
    if (key.empty() || !action) return;
    if (timeMs <= 0) return action();
    if (Ref<Task> before = pending[key]) before->Stop();
    pending[key] = Run(RunLater(key, static_cast<float>(timeMs) / 1000, std::move(action)));
}

Routine DelayActionManager::RunLater(std::string key, float seconds, std::function<void()> action) {
    co_await RealSeconds(seconds);
    pending.erase(key);   // first, so that the action may ask under its own key again
    action();
}
