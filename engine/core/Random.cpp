/*
 * Draws all numbers from one generator, so a seeded run repeats only if the same calls come in the
 * same order. Empty integer ranges give their lower bound without a draw.
 */
#include "engine/core/Random.h"

#include <algorithm>
#include <numeric>

Random::Random() : generator(std::random_device()()) {}

int Random::Below(int from, int end) { return end <= from ? from : Between(from, end - 1); }

int Random::Between(int from, int last) { return last <= from ? from : std::uniform_int_distribution(from, last)(generator); }

float Random::Between(float from, float last) {
    return from + (last - from) * std::uniform_real_distribution<float>(0, 1)(generator);
}

int Random::Weighted(std::span<const int> weights) {
    int64_t total = 0;
    for (int weight : weights) total += std::max(weight, 0);
    if (total == 0) return 0;
    int64_t draw = std::uniform_int_distribution<int64_t>(0, total - 1)(generator);
    for (size_t i = 0; i < weights.size(); ++i) {
        // Negative weights count as 0. With {2, 0, 3}, draws 0 and 1 give index 0, and 2 to 4 give
        // index 2.
        draw -= std::max(weights[i], 0);
        if (draw < 0) return static_cast<int>(i);
    }
    return 0;
}

std::vector<int> Random::Distinct(int count, int below) {
    std::vector<int> numbers(std::max(below, 0));
    std::iota(numbers.begin(), numbers.end(), 0);
    int kept = std::clamp(count, 0, static_cast<int>(numbers.size()));
    // Swaps one of the numbers not yet chosen into place i, so none comes twice.
    for (int i = 0; i < kept; ++i) std::swap(numbers[i], numbers[Below(i, static_cast<int>(numbers.size()))]);
    numbers.resize(kept);
    return numbers;
}

double Random::Normal() { return std::normal_distribution()(generator); }
