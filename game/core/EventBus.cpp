#include "game/core/EventBus.h"

std::shared_ptr<AnySignal>& EventBus::SignalOf(const std::type_info& event) { return signals[event]; }

std::shared_ptr<AnySignal> EventBus::FindSignal(const std::type_info& event) const {
    auto found = signals.find(event);
    return found != signals.end() && !found->second->Empty() ? found->second : nullptr;
}
