#include "game/spare/DelayAction.h"

#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"

#include <chrono>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

namespace {

using Time = std::chrono::steady_clock;

void Invoke(const DelayAction::Action& action, const DelayAction::Invoker& invoker) {
    Guarded("a delayed action", [&] {
        if (invoker) invoker(action);
        else action();
    });
}

// All delayed actions. Their thread ends with the game.
class Delays : public Service<Delays> {
public:
    ~Delays() {
        thread.request_stop();
        thread.join();
    }

    void Debounce(const std::string& key, Time::time_point due, DelayAction::Action action, DelayAction::Invoker invoker) {
        std::lock_guard guard(lock);
        bursts.try_emplace(key, Burst{due, std::move(action), std::move(invoker)}).first->second.due = due;
        changed.notify_all();
    }
    bool Throttle(const std::string& key, Time::time_point until) {
        std::lock_guard guard(lock);
        Time::time_point& closed = closedUntil[key];
        if (Time::now() < closed) return false;
        closed = until;
        return true;
    }

private:
    struct Burst {
        Time::time_point due;
        DelayAction::Action action;
        DelayAction::Invoker invoker;
    };

    void Run(const std::stop_token& stop) {
        std::unique_lock guard(lock);
        while (!stop.stop_requested()) {
            auto next = std::ranges::min_element(bursts, {}, [](auto& each) { return each.second.due; });
            if (next == bursts.end()) {
                changed.wait(guard, stop, [this] { return !bursts.empty(); });
            } else if (Time::time_point due = next->second.due; Time::now() < due) {
                changed.wait_until(guard, stop, due, [this, due] {
                    return std::ranges::any_of(bursts, [due](auto& each) { return each.second.due < due; });
                });
            } else {
                Burst burst = std::move(next->second);
                bursts.erase(next);
                guard.unlock();
                Invoke(burst.action, burst.invoker);
                guard.lock();
            }
        }
    }

    std::mutex lock;
    std::condition_variable_any changed;
    std::map<std::string, Burst> bursts;                    // by key
    std::map<std::string, Time::time_point> closedUntil;    // also by key
    std::jthread thread{[this](const std::stop_token& stop) { Run(stop); }};
};

}  // namespace

void DelayAction::Debounce(const std::string& key, int timeMs, Action action, Invoker invoker) {
    Delays::Instance().Debounce(key, Time::now() + std::chrono::milliseconds(timeMs), std::move(action), std::move(invoker));
}

void DelayAction::Throttle(const std::string& key, int timeMs, Action action, Invoker invoker) {
    if (Delays::Instance().Throttle(key, Time::now() + std::chrono::milliseconds(timeMs))) Invoke(action, invoker);
}
