// Debouncing: of several calls in quick succession only the last one's action runs. For any thread.
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <string>
#include <unordered_map>

class DelayActionManager : public Manager<DelayActionManager> {
public:
    // Runs `action` on the main thread after `timeMs` milliseconds, unless another call with this `key` replaces it. With 0 it
    // runs inside the call.
    void DebounceInMainThread(const std::string& key, int timeMs, std::function<void()> action);

private:
    void Schedule(const std::string& key, float seconds, std::function<void()> action);
    Routine RunLater(std::string key, float seconds, std::function<void()> action);

    std::unordered_map<std::string, Ref<Task>> pending;
};
