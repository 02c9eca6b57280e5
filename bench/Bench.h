// Performance figures, each with a budget. A file adds its own:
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

// A data folder for the game. It is made for this run and deleted at its end.
const std::string& BenchFolder();

// Memory of the whole program, in MB. The scene is drawn by the software renderer, as the use of OpenGL's drivers varies.
struct MemoryBench {
    const char* name;
    double budget;
    double (*run)();
};
const std::vector<MemoryBench>& MemoryBenches();
