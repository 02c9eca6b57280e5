// Signals call all handlers that have been added to them.
#pragma once

#include <functional>
#include <memory>
#include <vector>

void LogHandlerError(const char* where);  // call it in a catch block: logs what was thrown

// Runs `action`. If it throws, logs that with `where` and returns false.
template <class Action>
bool Guarded(const char* where, const Action& action) {
    try {
        action();
        return true;
    } catch (...) {
        LogHandlerError(where);
        return false;
    }
}

// The registration of one handler. It ends when this object is destroyed: make it a member, or pass it to Component::Keep.
class Subscription {
public:
    struct Entry {
        bool listed = true;   // still registered
        bool alive = true;    // if false, even a delivery that is under way skips it
    };

    Subscription() = default;
    explicit Subscription(std::shared_ptr<Entry> entry) : entry(std::move(entry)) {}
    Subscription(Subscription&&) = default;
    Subscription& operator=(Subscription&& other) noexcept {
        Drop();
        entry = std::move(other.entry);
        return *this;
    }
    ~Subscription() { Drop(); }

    // The handler isn't called again, except by a delivery that is already under way.
    void End() {
        if (entry) entry->listed = false;
    }
    // Stays registered as long as the signal exists.
    void Forever() { entry.reset(); }
    explicit operator bool() const { return entry && entry->listed; }

private:
    void Drop() {
        if (entry) entry->listed = entry->alive = false;
    }
    std::shared_ptr<Entry> entry;
};

// The part of all signals that doesn't depend on their arguments.
class AnySignal {
public:
    bool Empty() const;

protected:
    struct Entry : Subscription::Entry {
        bool once = false;
    };
    Subscription Add(std::shared_ptr<Entry> entry, bool once);
    void Deliver(void (*call)(Entry& entry, void* args), void* args);

private:
    std::vector<std::shared_ptr<Entry>> entries;
};

// Handlers run in the order in which they were added, over a copy of the list: they may add, remove and destroy anything. If
// one throws, that is logged and the next one runs.
template <class... Args>
class Signal : public AnySignal {
public:
    using Handler = std::function<void(Args...)>;

    [[nodiscard]] Subscription Add(Handler handler) { return AnySignal::Add(std::make_shared<Listener>(std::move(handler)), false); }
    // Called once; removed before the call, so that it may register itself again.
    [[nodiscard]] Subscription Once(Handler handler) { return AnySignal::Add(std::make_shared<Listener>(std::move(handler)), true); }

    void operator()(Args... args) {
        auto call = [&](Entry& entry) { static_cast<Listener&>(entry).handler(args...); };
        using Call = decltype(call);
        Deliver([](Entry& entry, void* args) { (*static_cast<Call*>(args))(entry); }, &call);
    }

private:
    struct Listener : Entry {
        explicit Listener(Handler handler) : handler(std::move(handler)) {}
        Handler handler;
    };
};
