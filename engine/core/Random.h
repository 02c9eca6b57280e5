// The game's random numbers. Ids and keys come from the system, and particles have their own. Only tests and benchmarks seed it.
#pragma once

#include "engine/core/PerRun.h"

#include <cstdint>
#include <random>
#include <span>
#include <vector>

class Random : public Service<Random> {
public:
    Random();
    void Seed(uint64_t seed) { generator.seed(seed); }

    int Below(int from, int end);                   // in [from, end), `from` when that is empty
    int Between(int from, int last);                // in [from, last]
    float Between(float from, float last);
    int Weighted(std::span<const int> weights);     // an index; 0 when all weights are 0
    std::vector<int> Distinct(int count, int below);   // different numbers in [0, below), in random order
    double Normal();                                // standard normal distribution

    template <class List>
    void Shuffle(List& list) {
        for (int i = static_cast<int>(std::size(list)) - 1; i > 0; --i) std::swap(list[i], list[Between(0, i)]);
    }

private:
    std::mt19937_64 generator;
};
