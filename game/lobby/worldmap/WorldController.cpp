#include "game/lobby/worldmap/WorldController.h"

#include "engine/core/LayoutGroup.h"
#include "engine/core/Log.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Template.h"
#include "game/config/LevelTables.h"
#include "game/config/MapTables.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/MusicUtils.h"
#include "game/economy/FlyTransformEffect.h"
#include "game/lobby/worldmap/LevelController.h"
#include "game/lobby/worldmap/NewRestaurantController.h"
#include "game/lobby/worldmap/WorldPartController.h"
#include "game/lobby/worldmap/WorldScrollMapController.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "game/world/LevelModel.h"
#include "game/world/LevelUtils.h"
#include "game/world/WorldModel.h"

static constexpr float arrival = 0.6f;   // seconds until the view has come to a level

static PerRun<Ref<WorldController>> current;

WorldController* WorldController::Instance() { return current->Get(); }

void WorldController::Created() { *current = this; }

void WorldController::Init(const WorldModel& world, WorldScrollMapController& scroll, const EnterWorldParm& parm) {
    ScrollMapController = scroll;
    CommonUtils::PlayMusic(world.StaticData->WorldBGM);
    MakeLand(world, parm);
    Keep(ClientMgr::Instance().Progressed.Add([this] { Refresh(); }));
    Keep(ClientMgr::Instance().FoundRestaurant.Add([this](int mapId) {
        NewRestaurantController::Open(mapId, false);
        if (WorldPartController* part = Part(mapId)) part->Refresh();
    }));
    Layout::Now();   // the view may be moved at once
    Run(Begin(parm.RecommendLevel, parm.AutoOpenLevelId, parm.Navigate));
}

void WorldController::MakeParts(const WorldModel& world, const EnterWorldParm& parm) {
    for (const WorldPartModel& model : world.WorldParts) {
        Node* node = Templates::Instance().Make("UI/" + model.StaticData->LevelPrefab, &ScrollMapController->Content());
        if (!node) continue;
        if (model.StaticData->OpenOrClosed) {
            auto& part = node->Add<WorldPartController>();
            if (!part.Init(model, parm)) continue;
            WorldPartControllers.emplace_back(part);
            LevelControllers.insert(LevelControllers.end(), part.Levels.begin(), part.Levels.end());
        } else if (Button* site = node->GetBelow<Button>()) {
            site->OnClick([this] { WorldPartController::OnBtnComingSoon(*this); });
        }
    }
}

// A world can have land of its own around the restaurants' parts: "Begin" lies before the first one, "End" after the last one.
void WorldController::MakeLand(const WorldModel& world, const EnterWorldParm& parm) {
    auto make = [&](const char* name, Node& parent) {
        std::string path = fmt::format("UI/World{}/{}", world.StaticData->WorldId, name);
        return Templates::Instance().Has(path) ? Templates::Instance().Make(path, &parent) : nullptr;
    };
    Node& content = ScrollMapController->Content();
    make("Sky", ScrollMapController->Sky());
    if (Node* ground = make("Ground", content)) ground->GetOrAdd<IgnoredByLayout>();
    make("Begin", content);
    MakeParts(world, parm);
    make("End", content);
    make("Front", ScrollMapController->Front());
}

// ---- What is offered when the map appears

Routine WorldController::Begin(bool recommend, int levelId, bool navigate) {
    int next = CommonUtils::GetRecommendedNextLevel();
    if (recommend && next > 0 && CommonUtils::IsPassedLevel(ClientMgr::Instance().LastFightLevelId())) co_await Offer(next);
    if (levelId > 0) co_await Offer(levelId);
    if (!navigate || next <= 0) co_return;
    co_await EndOfFrame();
    ScrollToLevel(next, false);
}

Routine WorldController::Offer(int levelId) {
    co_await EndOfFrame();
    ScrollToLevel(levelId, false);
    co_await EndOfFrame();
    AutoOpenLevelStartUI(levelId);
}

Routine WorldController::FindExtraJob(int levelId) {
    const ClientMgr& client = ClientMgr::Instance();
    int world = client.CurrWorldId();
    int found = levelId == -1 ? CommonUtils::GetFirstReunlockLevel(world) : CommonUtils::GetNearestReunlockLevel(world, levelId);
    if (found == -1) found = CommonUtils::GetRecommendedNextLevel();
    if (found == -1) found = client.GetCurrLevelIdByMapId(client.HomeMapId());   // all levels with a dot are won
    ScrollToLevel(found, true);
    co_await Seconds(arrival);
    AutoOpenLevelStartUI(found);
}

// A level without a dot is played in its restaurant.
void WorldController::AutoOpenLevelStartUI(int levelId) {
    if (LevelController* level = Level(levelId)) level->OpenStart();
    else if (WorldPartController* part = Part(CommonUtils::GetMapIdByLevelId(levelId))) part->OnBtnEnter();
    else Log::Error("The map does not show level {}", levelId);
}

Routine WorldController::KeyFly() {
    co_await EndOfFrame();
    co_await EndOfFrame();
    int won = std::exchange(KeyModel::Instance().KeyFlyLevelIdx, 0);
    LevelController* from = Level(won);
    auto box = std::ranges::find_if(LevelControllers, [](auto& level) {
        return level && level->TheLevelModel && level->TheLevelModel->LevelState == LevelState::KeyBox;
    });
    if (!from || box == LevelControllers.end()) {
        Log::Error("No key can fly from level {}: the map lacks that level or a key box", won);
        co_return;
    }
    const Node& to = (*box)->Owner();
    Node* key = Templates::Instance().Make("UI/Common/KeyFly", to.Parent());
    if (key) FlyTransformEffect::DoBezier(*key, from->Owner().World(), to.World(), 1, [key] { key->Destroy(); });
}

// ---- Places

void WorldController::Refresh() {
    for (const Ref<LevelController>& level : std::vector(LevelControllers))
        if (level) level->Refresh();
    for (const Ref<WorldPartController>& part : std::vector(WorldPartControllers))
        if (part) part->Refresh();
}

LevelController* WorldController::Level(int levelId) const {
    auto found = std::ranges::find_if(LevelControllers, [&](auto& level) {
        return level && level->TheLevelModel && level->TheLevelModel->Idx() == levelId;
    });
    return found == LevelControllers.end() ? nullptr : found->Get();
}

WorldPartController* WorldController::Part(int mapId) const {
    auto found = std::ranges::find_if(WorldPartControllers, [&](auto& part) { return part && part->MapId == mapId; });
    return found == WorldPartControllers.end() ? nullptr : found->Get();
}

WorldPartController* WorldController::GetWorldPartControllerByLevelId(int levelId) const {
    const LevelController* level = Level(levelId);
    return level ? level->Owner().GetAbove<WorldPartController>() : nullptr;
}

WorldPartController* WorldController::LastPart() const { return WorldPartControllers.empty() ? nullptr : WorldPartControllers.back().Get(); }

void WorldController::ScrollToMap(int mapId) {
    if (WorldPartController* part = Part(mapId)) ScrollMapController->ScrollTo(part->Owner(), true);
}

void WorldController::ScrollToLevel(int levelId, bool glide) {
    if (LevelController* level = Level(levelId)) ScrollMapController->ScrollTo(level->Owner(), glide);
}

void WorldController::ScrollToFirstKey() {
    const WorldModel* world = ClientMgr::Instance().GetWorldModel();
    int first = world ? world->GetFistKeyInCurrWorld() : -1;
    if (first < 1) return;
    Tween::After(0.7f, [this, first] { AutoOpenLevelStartUI(first); }).On(*this).RealTime();
    ScrollToLevel(first, true);
}
