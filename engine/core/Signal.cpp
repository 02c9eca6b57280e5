#include "engine/core/Signal.h"

#include "engine/core/Log.h"

#include <algorithm>

void LogHandlerError(const char* where) {
    try {
        throw;
    } catch (const std::exception& error) {
        Log::Error("{}: {}", where, error.what());
    } catch (...) {
        Log::Error("{}: unknown exception", where);
    }
}

static constexpr auto hasEnded = [](const auto& entry) { return !entry->listed; };

bool AnySignal::Empty() const {
    return std::ranges::all_of(entries, hasEnded);
}

Subscription AnySignal::Add(std::shared_ptr<Entry> entry, bool once) {
    entry->once = once;
    // Before the list grows, since a signal that is never raised would keep everything that ended handlers have captured.
    if (entries.size() == entries.capacity()) std::erase_if(entries, hasEnded);
    entries.push_back(entry);
    return Subscription(std::move(entry));
}

void AnySignal::Deliver(void (*call)(Entry& entry, void* args), void* args) {
    std::erase_if(entries, hasEnded);
    auto copy = entries;
    for (auto& entry : copy) {
        if (!entry->alive) continue;
        if (entry->once) {
            if (!entry->listed) continue;
            entry->listed = false;
        }
        Guarded("handler", [&] { call(*entry, args); });
    }
}
