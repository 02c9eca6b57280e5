#include "game/core/RandomUtils.h"

#include "engine/core/Log.h"

std::vector<int> CommonUtils::GenerateRandom(int count, int min, int max) {
    int64_t range = int64_t{max} - min;
    if (count < 0 || range <= 0 || range > INT32_MAX || count > range) {
        Log::Error("cannot draw {} different numbers from {} to {}", count, min, max);
        return {};
    }
    std::vector<int> numbers = Random::Instance().Distinct(count, static_cast<int>(range));
    for (int& number : numbers) number += min;
    return numbers;
}

int Utils::RandomByWeight(const OrderedMap<int, int>& weights) {
    if (weights.Empty()) return 0;
    std::vector<int> list;
    for (auto& [id, weight] : weights) list.push_back(weight);
    bool none = std::ranges::all_of(list, [](int weight) { return weight <= 0; });
    size_t index = none ? list.size() - 1 : static_cast<size_t>(Random::Instance().Weighted(list));
    return (weights.begin() + static_cast<std::ptrdiff_t>(index))->first;
}

std::vector<int> Utils::GetRandomList(int begin, int end) {
    std::vector<int> numbers;
    for (int64_t number = begin; number <= end; ++number) numbers.push_back(static_cast<int>(number));
    Random::Instance().Shuffle(numbers);
    return numbers;
}
