/*
 * Times the real game on its own content, and measures its memory. Restaurant sets up the managers
 * by hand, enters level 1010 and leaves a loaded map; Noon, Lobby and DressShop go on from there
 * to the state they stand for. The templates Frame, Draw and Memory take such a place as a type,
 * build it untimed, and then measure it. CheckThatItRuns follows the timed loop and prints a note
 * if the place was not in its state. The start figure alone goes through GameMain.
 */
#include "bench/Bench.h"

#include "engine/Engine.h"
#include "engine/core/Random.h"
#include "engine/data/Preferences.h"
#include "engine/data/Worker.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Template.h"
#include "game/boot/GameMain.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/LocaleConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/MapTables.h"
#include "game/config/NPCConfigManager.h"
#include "game/config/WorldConfigManager.h"
#include "game/downloads/ResourcesManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/RobotController.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/PauseController.h"
#include "game/lobby/MainUIController.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/scenes/UiLoadingController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/wardrobe/create/SurnameConfigManager.h"
#include "game/wardrobe/dress/DressUIModel.h"
#include "game/world/ClientMgr.h"

#include <fstream>

namespace {

constexpr float step = 1 / 60.0f;

// The first restaurant: as a new player finds it, or with all improvements and the most expensive furniture.
struct Restaurant {
    Engine engine;
    std::shared_ptr<LevelCollection> level = std::make_shared<LevelCollection>();

    // Each variant has a data folder of its own, so that a save with bought furniture can't turn
    // up in a run that is meant for a new player.
    Restaurant(bool smooth, bool furnished)
        : engine({.window = false, .smooth = smooth, .sound = false, .data = BenchFolder() + (furnished ? "/furnished" : "/found")}) {
        ResourcesManager::Instance();   // as in the game, so that assets are released some time after use
        LocalizationManager::Instance();
        LocaleConfigManager::Instance().InitConfigs();
        GameConfigManager::InitConfigs();
        WorldConfigManager::InitConfigs();
        NPCConfigManager::InitConfigs();
        AvatarConfig::Instance().Init();
        DollConfigManager::InitConfig();
        SurnameConfigManager::InitConfig();
        // After the configs, as it reads the map's tables, and before the level is entered, so
        // that the save is complete by then.
        if (furnished) Furnish(*MapConfigManager::Instance().GetMapConfigSet(1));
        ClientMgr::Instance().Init();
        *UiLoadingController::NextWorldId = 1;
        WorldGuideManager::Instance().StopAllGuide();
        GameGuideManager::Instance().BlockAllGuide();
        SceneFsm::Instance().ClientInited = true;
        UIRoot::Instance().SetLoading(true);   // the loading screen then shows this world's picture instead of the title's
        engine.Frame(step);
        UIRoot::Instance().SetLoading(false);
        ResourcesManager::Instance().UnLoadAllCache();
        level->PrepareInit(1010, 0, {}, {});
        // The rules are changed in a copy; the config that PrepareInit has set keeps its values
        // for whoever else holds it.
        auto rules = std::make_shared<CopyConfig>(*level->CopyConfig);   // never ends, whatever burns, and replaces each guest who leaves
        rules->LevelFailType = 0;
        rules->LoopFlag = 1;
        rules->CustomerGapTime = {0};
        level->CopyConfig = rules;
        Node* restaurant = Templates::Instance().Make("UI/Map1/map1", &UIRoot::Instance().mRoot());
        // This only begins the entry. MapRoot is set in one of the frames that follow, and Noon
        // uses it as soon as this constructor is done.
        SceneFsm::Instance().EnterTarget(EnterGameParm{.LevelID = 1010, .LevelCollection = level, .MapGoEntry = restaurant});
        while (!level->MapRoot) engine.Frame(step);
        // Seeded after loading, as the number of frames that takes can vary. What is drawn from
        // Random from here on then begins alike in each run.
        Random::Instance().Seed(1);
    }
    static void Furnish(const MapConfigSet& tables) {
        auto& improved = PlayerSave().UpgradeData.MapUpgradeData.GetOrAdd("1").UpgradeLevels;
        // The table can have several rows for one Id. The highest level stays, in whatever order
        // they come: rows of level 1, 3 and 2 leave 3.
        for (const UpgradeConfig& row : tables.UpgradeConfigs)
            improved.Set(std::to_string(row.Id), std::max(row.Level, improved.Get(std::to_string(row.Id))));
        for (int star = 1; star <= 10; ++star) PlayerSave().ReputationDate.GetOrAdd(1).Reward.Set(star, false);   // rewards were claimed
        // Each Set replaces the piece stored before under the same category name, so the last one
        // in the list stays. It is the most expensive as long as the lists are sorted by rising
        // price.
        for (const FurnitureCategoryConfig& category : tables.GetAllCategoryFurniture())
            for (const FurnitureConfig* piece : tables.GetFurnitureByCategory(category.categoryName))
                PlayerSave().MapFurniture.GetOrAdd(1).CategoryFurniture.Set(piece->categoryName, piece->id);
    }
    void Play(int frames) {
        while (frames-- > 0) engine.Frame(step);
    }
};

// The busiest level, as the automatic player plays it.
struct Noon : Restaurant {
    RobotController player{*level};

    explicit Noon(bool smooth) : Restaurant(smooth, false) {
        level->ResetByGame({});
        level->MapRoot->Enter();
        player.Running = true;
        // Busy means that ten guests were served and no seat is free. The search ends after 36,000
        // frames, ten minutes of play, even if that never came about.
        auto busy = [this] { return level->LevelResult->ServeCustomerCount >= 10 && level->DeskCtr->GetEmptySeatCount() == 0; };
        for (int frame = 0; frame < 36000 && !busy(); ++frame) Play(1);
    }
    // Hides Restaurant's Play and isn't virtual: the automatic player acts only where the caller
    // knows the place as a Noon, as the templates below do.
    void Play(int frames) {
        while (frames-- > 0) {
            // Before the engine's frame, so that the same frame carries on with what the player
            // did.
            if (level->SceneFsmGame->IsStart()) player.Tick(step);
            engine.Frame(step);
        }
    }
    // Otherwise the figure would be that of a kitchen where nothing happens.
    void CheckThatItRuns() const {
        const SceneFsmGame& scene = *level->SceneFsmGame;
        int served = level->LevelResult->ServeCustomerCount;
        if (!scene.IsStart() || scene.IsPause() || served == 0)
            fmt::print("ignore the next figure: started {}, paused {}, guests served {}\n", scene.IsStart(), scene.IsPause(),
                       served);
    }
};

// Between levels, with guests in the dining hall.
struct Lobby : Restaurant {
    explicit Lobby(bool smooth) : Restaurant(smooth, true) {
        MainUIController::Open()->Init(level);
        Play(1200);
        Worker::Instance().Finish();   // until all its pictures are loaded
    }
    void CheckThatItRuns() const {
        if (!UIManager::Instance().GetUIWindow("Common/MainUI")->IsOpen()) fmt::print("ignore the next figure: the lobby is closed\n");
    }
};

struct DressShop : Restaurant {
    explicit DressShop(bool smooth) : Restaurant(smooth, true) {
        // Nothing here goes through the making of a character, so one is written into the save and
        // dressed before the shop opens.
        PlayerSave().RoleData.Gender = 2;
        PlayerSave().RoleData.CreatedTime = 1;
        PlayerSave().RoleData.RoleName = "Emma";
        RoleManager::Instance().mainRole()->Wear(RoleData::New(Gender::Female));
        DressUIModel::Instance().OpenShop();
        for (int round = 0; round < 3; ++round) {   // what is loaded requests more
            Play(60);
            Worker::Instance().Finish();
        }
    }
    void CheckThatItRuns() const {
        if (!UIManager::Instance().GetUIWindow("DressUI/DressUI")) fmt::print("ignore the next figure: the shop is closed\n");
    }
};

template <class Place>
void Frame(benchmark::State& state) {
    Place place(false);
    for (auto _ : state) place.Play(1);
    place.CheckThatItRuns();
}

// Bench takes a plain function pointer, which can't carry any values. So both the place and the
// choice of renderer are template arguments.
template <class Place, bool smooth>
void Draw(benchmark::State& state) {
    Place place(smooth);
    // One round is a whole frame of the game plus the picture, so these figures include what the
    // undrawn ones measure.
    auto draw = [&place] {
        place.Play(1);
        benchmark::DoNotOptimize(Screen::Instance().Picture());
    };
    for (int frame = 0; frame < 20; ++frame) draw();   // until glyphs are made, and the renderer has found what doesn't move
    for (auto _ : state) draw();
    place.CheckThatItRuns();
}

// Objects of one file are made from top to bottom, so the figures are registered in this order,
// and "the same" in a name refers to the line above it.
const Bench level("the busiest level, one frame, not drawn", 0.05, Frame<Noon>);
const Bench levelSmooth("the same, drawn and read back: offscreen renderer", 8, Draw<Noon, true>);
const Bench levelPlain("the same, drawn and read back: software renderer", 16, Draw<Noon, false>);
const Bench lobby("the lobby with guests, one frame, not drawn", 0.05, Frame<Lobby>);
const Bench lobbySmooth("the lobby, drawn and read back: offscreen renderer", 8, Draw<Lobby, true>);
const Bench lobbyPlain("the lobby, drawn and read back: software renderer", 16, Draw<Lobby, false>);
const Bench shop("the dress shop, one frame, not drawn", 0.05, Frame<DressShop>);
const Bench shopSmooth("the dress shop, drawn and read back: offscreen renderer", 8, Draw<DressShop, true>);
const Bench shopPlain("the dress shop, drawn and read back: software renderer", 16, Draw<DressShop, false>);

// The budget is 3 % of a core at 60 frames a second. Nothing is drawn then: a frame only finds that nothing has changed.
const Bench still("a screen on which nothing moves, one frame", 0.5, [](benchmark::State& state) {
    Noon noon(false);
    PauseController::Open(*noon.level);
    // Five seconds, in which the pause window can finish opening. Whatever still moved after that
    // would make the comparison below fail.
    noon.Play(300);
    Worker::Instance().Finish();
    Batches before, now;
    Screen::Instance().Build(before);
    for (auto _ : state) {
        noon.Play(1);
        Screen::Instance().Build(now);
        // Compares with the batches from before the loop, not with the last round, so slow changes
        // are found, too. The error makes the reporter in Main.cpp fail the whole run.
        if (!(now == before)) return state.SkipWithError("it was drawn again");
    }
});

const Bench minute("one minute of that level, headless", 100, [](benchmark::State& state) {
    Noon noon(false);
    for (auto _ : state) noon.Play(3600);
    noon.CheckThatItRuns();
});

const Bench start("start to the title, content packed", 500, [](benchmark::State& state) {
    for (auto _ : state) {
        Engine engine({.window = false, .smooth = false, .sound = false, .data = BenchFolder()});
        // Nobody can answer a question here, and the loop below ends only at the Login scene. So
        // this is stored before Start.
        Preferences::Instance().SetInt("GDPR", 1);
        GameMain::Start();
        while (SceneFsm::Instance().GetCurrSceneType() != SceneType::Login) engine.Frame(1 / 60.0f);
        benchmark::DoNotOptimize(Screen::Instance().Picture());
    }
});

template <class Place>
double Memory() {
    Place place(false);
    // Draws once, so that the memory for drawing counts as well. `place` is still alive when the
    // figure is read.
    Screen::Instance().Picture();
    std::ifstream status("/proc/self/status");
    // The line looks like "VmRSS:   133120 kB". strtod begins after the six characters of the
    // name, skips the blanks and stops at the unit: 133120 / 1024 = 130 MB.
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmRSS:")) return std::strtod(line.c_str() + 6, nullptr) / 1024;
    return 0;
}

}  // namespace

const std::vector<MemoryBench>& MemoryBenches() {
    // The functions are only listed here. Main.cpp calls each in a forked child before any
    // benchmark runs, so each Engine is the first of its process.
    static const std::vector<MemoryBench> all{{"memory while the kitchen runs, drivers aside", 130, Memory<Noon>},
                                              {"the same in the lobby, with all furniture", 160, Memory<Lobby>},
                                              {"the same in the dress shop, which lies over the lobby", 135, Memory<DressShop>}};
    return all;
}
