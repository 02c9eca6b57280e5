// The figures the game lives by. A file adds its own:
//
//     static const Bench sprites("2,000 moving sprites, not drawn", 0.3, [](benchmark::State& state) {
//         Engine engine({.window = false});
//         for (auto _ : state) engine.Frame(0.016f);
//     });
#pragma once

#include <benchmark/benchmark.h>

#include <string>
#include <vector>

struct Bench {
    // `budget` in milliseconds for one round.
    Bench(const char* name, double budget, void (*run)(benchmark::State&));
};

// For the game's data: this run's own, and gone when it ends.
const std::string& BenchFolder();

// Of the whole program, in MB, while a scene is drawn by the software renderer: OpenGL's drivers take what they like.
struct MemoryBench {
    const char* name;
    double budget;
    double (*run)();
};
const std::vector<MemoryBench>& MemoryBenches();
