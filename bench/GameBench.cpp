#include "bench/Bench.h"

#include "engine/core/Engine.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Screen.h"
#include "game/boot/GameMain.h"
#include "game/boot/SceneFsm.h"
#include "game/demo/DemoKitchen.h"

#include <filesystem>
#include <fstream>

namespace {

// The kitchen at noon: guests at their places, the chef at the grill.
struct Noon {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / "orlenta-bench";
    Engine engine;
    Batches batches;

    explicit Noon(bool smooth) : engine({.window = false, .smooth = smooth, .sound = false, .data = folder}) {
        DemoKitchen::Open();
        Play(480);
        Screen::Instance().Picture();   // the first one makes letters and fills the graphics device, which is not what is measured
    }
    void Play(int frames) {
        while (frames-- > 0) engine.Frame(1 / 60.0f);
    }
};

const Bench frame("the kitchen, one frame, not drawn", 0.1, [](benchmark::State& state) {
    Noon noon(false);
    for (auto _ : state) {
        noon.Play(1);
        Screen::Instance().Build(noon.batches);
    }
});

void Draw(benchmark::State& state, bool smooth) {
    Noon noon(smooth);
    for (auto _ : state) {
        noon.Play(1);
        benchmark::DoNotOptimize(Screen::Instance().Picture());
    }
}
const Bench offscreen("the kitchen, drawn and read back: offscreen renderer", 5, [](benchmark::State& state) { Draw(state, true); });
const Bench software("the kitchen, drawn and read back: software renderer", 12, [](benchmark::State& state) { Draw(state, false); });

const Bench minute("one minute of the kitchen, headless", 200, [](benchmark::State& state) {
    Noon noon(false);
    for (auto _ : state) noon.Play(3600);
});

const Bench start("start to the title, content packed", 500, [](benchmark::State& state) {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / "orlenta-bench";
    for (auto _ : state) {
        Engine engine({.window = false, .smooth = false, .sound = false, .data = folder});
        Preferences::Instance().SetInt("GDPR", 1);
        GameMain::Start();
        while (SceneFsm::Instance().GetCurrSceneType() != SceneType::Login) engine.Frame(1 / 60.0f);
        benchmark::DoNotOptimize(Screen::Instance().Picture());
    }
});

}  // namespace

double MemoryOfTheKitchen() {
    Noon noon(false);
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmRSS:")) return std::strtod(line.c_str() + 6, nullptr) / 1024;
    return 0;
}
