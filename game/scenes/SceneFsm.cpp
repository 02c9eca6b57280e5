#include "game/scenes/SceneFsm.h"

#include "engine/core/Clock.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "game/config/Text.h"
#include "game/scenes/FsmState.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"

SceneFsm::SceneFsm() = default;
SceneFsm::~SceneFsm() = default;

SceneFsm::Entry::Entry(SceneType type, Make make) { registered[static_cast<size_t>(type)] = make; }

void SceneFsm::Created() {
    for (size_t type = 0; type < types; ++type)
        if (registered[type]) states[type] = registered[type]();
}

void SceneFsm::Step() {
    if (FsmState* state = State(current)) state->Update(Clock::Instance().Delta());
    OpenWipe();
}

// Opens it on the loading screen, and later on the next scene.
void SceneFsm::OpenWipe() {
    constexpr float settles = 0.05f;
    const float picturesPatience = current == SceneType::Loading ? 0.3f : 5;
    SceneWipe* wipe = UIRoot::Instance().Wipe();
    if (next || !wipe || !wipe->IsClosed() || wipe->ClosedFor() <= settles) return;   // the scene must be drawn once
    if (wipe->ClosedFor() < picturesPatience && !Atlases::Instance().Ready()) return;   // furniture, for example, is read when first drawn
    std::optional<Vec2> focus = State(current) ? State(current)->Focus() : std::nullopt;
    wipe->Open(focus.value_or(Screen::Instance().Size() / 2));
}

bool SceneFsm::IsLeaving() const { return next || UIManager::Instance().IsChangingScene(); }

bool SceneFsm::IsCooking() const { return State(current) && State(current)->IsCooking(); }

SceneType SceneFsm::TypeOf(const SceneParm& target) {
    static constexpr SceneType types[] = {SceneType::Login, SceneType::Game, SceneType::World, SceneType::UpgradeShop, SceneType::Activity};
    return types[target.index()];
}

void SceneFsm::InitState() { ChangeState({SceneType::Loading, {}}); }

void SceneFsm::ChangeScene(SceneParm target) { ChangeSoon({SceneType::Loading, std::move(target)}); }

void SceneFsm::EnterTarget(SceneParm target) {
    SceneType type = TypeOf(target);
    if (!next) ChangeSoon({type, std::move(target)});
}

void SceneFsm::ChangeSoon(Change change) {
    Changing();
    if (!next) Run(ChangeLater());
    next = std::move(change);
}

// Waits two frames, so that the caller and its windows can finish their work.
Routine SceneFsm::ChangeLater() {
    co_await Frames(2);
    // The title continues the first loading's picture: no wipe between them.
    bool keepsPicture = current == SceneType::None || (previous == SceneType::None && next->type == SceneType::Login);
    if (SceneWipe* wipe = UIRoot::Instance().Wipe(); wipe && !keepsPicture) {
        wipe->Close();
        co_await SceneWipe::Closed();
    }
    co_await EndOfFrame();
    Change change = std::move(*next);
    next.reset();
    ChangeState(std::move(change));
}

void SceneFsm::ChangeState(Change change) {
    if (FsmState* left = State(current)) Guarded("leaving a scene", [left] { left->Exit(); });
    previous = std::exchange(current, change.type);
    if (SceneWipe* wipe = UIRoot::Instance().Wipe(); wipe && current != SceneType::Loading) wipe->SceneChanged();
    if (!Guarded("entering a scene", [&] { State(current)->Enter(std::move(change.parm)); })) {
        NoticeController::Open(*this, {.DescString = Text("UI_download_resources_error"),
                                       .OKCallback = [this] { BackToLogin(); },
                                       .OKButtonText = Text("UI_button_retry_text"),
                                       .HasCloseButton = false,
                                       .IsLockSystemBack = true});
    }
}
