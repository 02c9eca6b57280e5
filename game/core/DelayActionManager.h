// Lets bursts of the same wish come to one action. Any thread may ask; the action runs on the main thread.
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <string>
#include <unordered_map>

class DelayActionManager : public Manager<DelayActionManager> {
public:
    // Runs `action` when nobody has asked under `key` for `timeMs` milliseconds; only the last one asked for runs. With 0 it
    // runs inside the call.
    void DebounceInMainThread(const std::string& key, int timeMs, std::function<void()> action);

private:
    void Schedule(const std::string& key, float seconds, std::function<void()> action);
    Routine RunLater(std::string key, float seconds, std::function<void()> action);

    std::unordered_map<std::string, Ref<Task>> pending;
};
