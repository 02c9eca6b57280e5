#include "game/net/SDKEvents.h"

#include "engine/core/Log.h"

#include <algorithm>

DeepLinkEvent::DeepLinkEvent(Values values) : rawData(std::move(values)) {
    for (auto& [name, value] : rawData) {
        if (name == "route") route = value;
        if (name == "title") title = value;
        if (name == "content") content = value;
    }
}

AdsOnCurrencySpend::AdsOnCurrencySpend(std::string name, int cut) : name(std::move(name)), cut(std::max(cut, 0)) {
    Log::Info("AdsOnCurrencySpend: {} {}", this->name, cut);
}
