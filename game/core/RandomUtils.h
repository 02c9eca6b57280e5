// Random choices, made with the engine's random generator.
#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/core/Random.h"

namespace CommonUtils {

template <class List>
auto& GetRandomItem(List& list) {   // `list` must not be empty
    return list[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(std::size(list))))];
}

}  // namespace CommonUtils

namespace Utils {

inline int RandomByWeight(std::span<const int> weights) { return Random::Instance().Weighted(weights); }
// Picks a key from a map of ids to weights: the last one if all weights are 0, and 0 if the map is empty.
int RandomByWeight(const OrderedMap<int, int>& weights);

}  // namespace Utils
