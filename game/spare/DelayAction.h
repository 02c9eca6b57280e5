// Lets bursts of the same wish come to one action on a thread of its own, so also while no frames run. What touches the game
// goes through DelayActionManager, or names an invoker that brings it to the main thread.
#pragma once

#include <functional>
#include <string>

class DelayAction {
public:
    using Action = std::function<void()>;
    using Invoker = std::function<void(Action)>;

    // Runs the first action of a burst when nobody has asked under its key for so many milliseconds.
    static void Debounce(const std::string& key, int timeMs, Action action, Invoker invoker = {});
    // Runs the action now, and none under its key for so many milliseconds.
    static void Throttle(const std::string& key, int timeMs, Action action, Invoker invoker = {});
};
