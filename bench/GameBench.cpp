#include "bench/Bench.h"

#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Template.h"
#include "game/world/ClientMgr.h"
#include "game/boot/GameMain.h"
#include "game/boot/SceneFsm.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/WorldConfigManager.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/NPCConfigManager.h"
#include "game/level/customers/RobotController.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/GameEvents.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/voziver/DeskController.h"
#include "game/net/ResourcesManager.h"
#include "game/ui/windows/UIRoot.h"

#include <fstream>

namespace {

// The busiest level, as the automatic player plays it: without end, whatever he burns, and with a new guest for each who leaves.
struct Noon {
    Engine engine;
    std::shared_ptr<LevelCollection> level = std::make_shared<LevelCollection>();
    RobotController player{*level};

    explicit Noon(bool smooth) : engine({.window = false, .smooth = smooth, .sound = false, .data = BenchFolder()}) {
        ResourcesManager::Instance();   // as the game has it: what was read is let go after a while
        GameConfigManager::InitConfigs();
        WorldConfigManager::InitConfigs();
        NPCConfigManager::InitConfigs();
        AvatarConfig::Instance().Init();
        MapConfigManager::Instance().GetMapConfigSet(1);
        ClientMgr::Instance().NextWorldId = 1;
        SceneFsm::Instance().ClientInited = true;
        UIRoot::Instance().SetLoading(true);   // from now on it has this world's picture in place of the title's
        engine.Frame(1 / 60.0f);
        UIRoot::Instance().SetLoading(false);
        ResourcesManager::Instance().UnLoadAllCache();
        level->PrepareInit(1010, {}, 0, {}, {});
        auto rules = std::make_shared<CopyConfig>(*level->CopyConfig);
        rules->LevelFailType = 0;
        rules->LoopFlag = 1;
        rules->CustomerGapTime = {0};
        level->CopyConfig = rules;
        Node* restaurant = Templates::Instance().Make("UI/Map1/map1", &UIRoot::Instance().mRoot());
        SceneFsm::Instance().EnterTarget(EnterGameParm{.LevelID = 1010, .LevelCollection = level, .MapGoEntry = restaurant});
        while (!level->MapRoot) engine.Frame(1 / 60.0f);
        level->ResetByGame({});
        level->MapRoot->Enter();
        player.Running = true;
        Random::Instance().Seed(1);
        auto busy = [this] { return level->LevelResult->ServeCustomerCount >= 10 && level->DeskCtr->GetEmptySeatCount() == 0; };
        for (int frame = 0; frame < 36000 && !busy(); ++frame) Play(1);
        Screen::Instance().Picture();   // the first one makes letters and fills the graphics device, which is not what is measured
    }
    void Play(int frames) {
        while (frames-- > 0) {
            if (level->SceneFsmGame->IsStart) player.Tick(1 / 60.0f);
            engine.Frame(1 / 60.0f);
        }
    }
    // Else what was measured is a kitchen that stands still.
    void CheckThatItRuns() const {
        const SceneFsmGame& scene = *level->SceneFsmGame;
        int served = level->LevelResult->ServeCustomerCount;
        if (!scene.IsStart || scene.IsPause || served == 0) fmt::print("the next figure means nothing: runs {}, stands still {}, served {}\n", scene.IsStart, scene.IsPause, served);
    }
};

const Bench frame("the busiest level, one frame, not drawn", 0.05, [](benchmark::State& state) {
    Noon noon(false);
    for (auto _ : state) noon.Play(1);
    noon.CheckThatItRuns();
});

// Between levels, with guests in the dining hall.
const Bench hall("the restaurant between levels, one frame, not drawn", 0.05, [](benchmark::State& state) {
    Noon noon(false);
    GameEventDispatcher::Dispatch(GameRefreshEvent{});
    noon.level->MapRoot->Exit();
    noon.player.Running = false;
    for (int frame = 0; frame < 1200; ++frame) noon.engine.Frame(1 / 60.0f);
    for (auto _ : state) noon.engine.Frame(1 / 60.0f);
});

void Draw(benchmark::State& state, bool smooth) {
    Noon noon(smooth);
    auto draw = [&noon] {
        noon.Play(1);
        benchmark::DoNotOptimize(Screen::Instance().Picture());
    };
    for (int frame = 0; frame < 20; ++frame) draw();   // until what stands still has been found
    for (auto _ : state) draw();
    noon.CheckThatItRuns();
}
const Bench offscreen("the same, drawn and read back: offscreen renderer", 8, [](benchmark::State& state) { Draw(state, true); });
const Bench software("the same, drawn and read back: software renderer", 16, [](benchmark::State& state) { Draw(state, false); });

const Bench minute("one minute of that level, headless", 100, [](benchmark::State& state) {
    Noon noon(false);
    for (auto _ : state) noon.Play(3600);
    noon.CheckThatItRuns();
});

const Bench start("start to the title, content packed", 500, [](benchmark::State& state) {
    for (auto _ : state) {
        Engine engine({.window = false, .smooth = false, .sound = false, .data = BenchFolder()});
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
