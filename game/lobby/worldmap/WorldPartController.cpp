#include "game/lobby/worldmap/WorldPartController.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/ads/PromotionManager.h"
#include "game/config/LevelTables.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/lobby/worldmap/LevelController.h"
#include "game/lobby/worldmap/NewRestaurantController.h"
#include "game/lobby/worldmap/UINewWorldController.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/lobby/worldmap/WorldScrollMapController.h"
#include "game/restaurant/ReputationInworldController.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/ui/UiUtils.h"
#include "game/ui/effects/Breathing.h"
#include "game/ui/effects/UIRenderVisible.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "game/world/RestaurantModel.h"
#include "game/world/WorldModel.h"

static std::string Keys(int needed) { return fmt::format("{}/{}", KeyModel::Instance().KeyCount(), needed); }

bool WorldPartController::Init(const WorldPartModel& part, const EnterWorldParm& parm) {
    ClientMgr& client = ClientMgr::Instance();
    MapId = part.StaticData->Id;
    nextWorldId = client.CurrWorldId() + 1;
    preWorldId = client.CurrWorldId() - 1;
    RestaurantModel* restaurant = client.GetWorldModel()->GetRestaurantModelById(MapId);
    if (!restaurant || !view.FindChildren(Owner())) return false;
    TheRestaurantModel = restaurant->shared_from_this();

    view.RenderNodeButton->OnClick([this] { OnBtnEnter(); });
    // Only the parts at a world's ends have these.
    auto way = [&](const char* name, int worldId, void (WorldPartController::*go)()) {
        Node* node = Owner().Find(name);
        if (!node) return;
        node->SetActive(WorldModel::Exists(worldId));
        if (Button* button = node->Get<Button>()) button->OnClick([this, go] { (this->*go)(); });
    };
    way("NextButton", nextWorldId, &WorldPartController::OnBtnNextWorld);
    way("BackButton", preWorldId, &WorldPartController::OnBtnPreWorld);

    Reputation = view.WorldPartReputationUITransform->Add<ReputationInworldController>();
    Reputation->Init(MapId);
    view.DiningNameText->SetText(Text(part.StaticData->MapName));
    Owner().Add<UIRenderVisible>();
    ShowLevels(part);
    Refresh();
    if (MapId == parm.OpenAnimationMapId && TheRestaurantModel->RestauState == RestaurantState::Unlocked) Run(UnlockInSight());
    return true;
}

// Each child of "Levels" is the place of one level, in order. It holds the dot, and the key box beside it.
void WorldPartController::ShowLevels(const WorldPartModel& part) {
    Node* places = Owner().Find("Levels");
    if (!places) return;
    std::span levels(part.Levels.data(), std::min(part.Levels.size(), static_cast<size_t>(places->ChildCount())));
    WorldModel& world = *ClientMgr::Instance().GetWorldModel();
    for (auto& level : levels) world.Track(level);
    world.UpdateFromStorage();
    for (size_t i = 0; i < levels.size(); ++i) {
        Node* dot = Templates::Instance().Make("UI/WorldCommon/LevelDot", places->Child(static_cast<int>(i)));
        if (!dot) return;
        auto& shown = dot->GetOrAdd<LevelController>();
        shown.Init(levels[i]);
        Levels.emplace_back(shown);
    }
}

void WorldPartController::Refresh() {
    if (!TheRestaurantModel) return;
    TheRestaurantModel->Refresh();
    RestaurantState state = TheRestaurantModel->RestauState;
    view.TopGroupTransform->SetActive(state == RestaurantState::Unlocked);
    view.UnLockGroupTransform->SetActive(state == RestaurantState::NextLocked);
    view.WorldPartReputationUITransform->SetActive(state == RestaurantState::Unlocked);
    view.ProgressText->SetText(Keys(TheRestaurantModel->NeedKeyCount));
    bool next = state == RestaurantState::NextLocked, ready = next && KeyModel::Instance().KeyCount() >= TheRestaurantModel->NeedKeyCount;
    Show(state == RestaurantState::Unlocked ? Look::Open : ready ? Look::Ready : next ? Look::Next : Look::Locked);
    RefreshNexButton();
}

void WorldPartController::Show(Look look) {
    if (std::exchange(shown, look) == look) return;
    static constexpr const char* states[] = {"lock", "opened", "unlock", "light"};
    view.Animator->Play(states[static_cast<size_t>(look)]);
    Breathing::Set(*view.RenderNodeTransform, look == Look::Ready);
}

void WorldPartController::RefreshNexButton() {
    Node* next = NextButton();
    if (!next || !next->Active()) return;
    Fare fare = WorldModel::FareTo(nextWorldId);
    bool open = ClientMgr::Instance().WorldIdMax() >= nextWorldId, canGo = open || fare.CanPay();
    auto show = [&](const char* group, const char* label, bool shown, const std::string& text) {
        CommonUtils::SetVisible(next->Find(group), shown);
        Node* node = next->Find(label);
        if (Label* found = node ? node->Get<Label>() : nullptr; found && shown) found->SetText(text);
    };
    show("UnLockGroup", "UnLockGroup/ProgressText", fare.counts && !canGo, Keys(fare.price));
    show("TipBox", "TipBox/Text", canGo, Text(open ? "UI_WorldMap_NextStation" : "UI_WorldMap_Unlock"));
    CommonUtils::SetVisible(next->Find("Lock"), !canGo);
    if (Button* way = next->Get<Button>()) way->SetInteractable(canGo);
}

// On the way here, its pictures may take their time behind the closed wipe.
Routine WorldPartController::UnlockInSight() {
    view.Animator->Play("light");
    co_await SceneWipe::Opening();
    PlayUnlock();
}

void WorldPartController::PlayUnlock() {
    Owner().Get<UIRenderVisible>()->ForceActive();   // the map may still be scrolling here
    Animator::PlayThen(&Owner(), "ready", OwnedBy(*this, [this] { view.Animator->Play("open"); }));
    Tween::After(0.5f, [] { Sound::Instance().PlayEffect("sfx_ui_WorldMap_NewMap"); }).On(*this);
}

// ---- Travelling

void WorldPartController::OnBtnEnter() {
    if (!TheRestaurantModel) return;
    if (TheRestaurantModel->RestauState != RestaurantState::Unlocked) {
        NewRestaurantController::Open(MapId, false);
        return;
    }
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = ClientMgr::Instance().GetCurrLevelIdByMapId(MapId)});
}

// The bus leaves first. If there is none, or it doesn't move, the journey begins all the same.
void WorldPartController::Travel(const char* button, int worldId, bool toEnd) {
    if (!BubbleCloseButtonController::Open(*this, {}, 5, false)) return;
    auto go = [worldId, toEnd] {
        BubbleCloseButtonController::Close();
        ClientMgr::Instance().BeforeEnterWorld({.WorldId = worldId, .IsOtherEnter = true, .NeedToEnd = toEnd});
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventEnterWorld, std::to_string(worldId));
    };
    Animator::PlayThen(Owner().Find(std::string(button) + "/Car"), "Car_disappear", OwnedBy(*this, go));
}

void WorldPartController::OnBtnNextWorld() {
    if (ClientMgr::Instance().WorldIdMax() >= nextWorldId) Travel("NextButton", nextWorldId, false);
    else UINewWorldController::Open(nextWorldId, UIWindowType::Fixed);
}

void WorldPartController::OnBtnPreWorld() { Travel("BackButton", preWorldId, true); }

void WorldPartController::OnBtnComingSoon(Component& owner) {
    NoticeController::Open(owner, {.DescString = Text("UI_waiting_new_levels_text"),
                                   .OKCallback = [] { PromotionManager::Instance().TryPopPromotion(true); },
                                   .HasCloseButton = false});
}
