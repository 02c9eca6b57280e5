// Drawing lots, over the engine's one source of chance.
#pragma once

#include "engine/core/Random.h"
#include "engine/data/OrderedMap.h"

namespace CommonUtils {

template <class List>
auto& GetRandomItem(List& list) {   // of a list that is not empty
    return list[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(std::size(list))))];
}

}  // namespace CommonUtils

namespace Utils {

inline int RandomByWeight(std::span<const int> weights) { return Random::Instance().Weighted(weights); }
// A key of a map from ids to weights; the last one when all weights are 0, and 0 of an empty map.
int RandomByWeight(const OrderedMap<int, int>& weights);

}  // namespace Utils
