// Reduces a burst of equal requests to one action. Debounce runs it on a thread of its own, so also while no frames run: actions
// that touch the game go through DelayActionManager instead, or need an invoker that runs them on the main thread.
#pragma once

#include <functional>
#include <string>

class DelayAction {
public:
    using Action = std::function<void()>;
    using Invoker = std::function<void(Action)>;

    // Runs the first action of a burst once there has been no further request with its key for `timeMs`.
    static void Debounce(const std::string& key, int timeMs, Action action, Invoker invoker = {});
    // Runs the action now, and ignores others with its key for `timeMs`.
    static void Throttle(const std::string& key, int timeMs, Action action, Invoker invoker = {});
};
