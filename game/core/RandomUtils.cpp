/*
 * Draws a position from the weights in map order and returns the key found there.
 */
#include "game/core/RandomUtils.h"

int Utils::RandomByWeight(const OrderedMap<int, int>& weights) {
    if (weights.Empty()) return 0;
    std::vector<int> list;
    for (auto& [id, weight] : weights) list.push_back(weight);
    bool none = std::ranges::all_of(list, [](int weight) { return weight <= 0; });
    // Weights 0 and 0 give index 1, without asking the generator.
    size_t index = none ? list.size() - 1 : static_cast<size_t>(Random::Instance().Weighted(list));
    return (weights.begin() + static_cast<std::ptrdiff_t>(index))->first;
}
