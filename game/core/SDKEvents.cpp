/*
 * Copies three known values out of a link's list; the last duplicate wins.
 */
#include "game/core/SDKEvents.h"

DeepLinkEvent::DeepLinkEvent(Values values) : rawData(std::move(values)) {
    for (auto& [name, value] : rawData) {
        if (name == "route") route = value;
        if (name == "title") title = value;
        if (name == "content") content = value;
    }
}
