#include "game/activity/bells/XmasSceneController.h"

#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/bells/XmasBellActivityModel.h"
#include "game/activity/collection/CollectionLackController.h"
#include "game/core/MusicUtils.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/ActivityButtonListController.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/OpsEvent.h"
#include "game/ui/effects/Breathing.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "views/XmasSceneCompleteShow2View.h"

static XmasBellActivityModel& Bells() { return XmasBellActivityModel::Instance(); }

// ---- The street as it will be

namespace {

class XmasSceneCompleteShow2Controller : public WindowOf<XmasSceneCompleteShow2View> {
    void PrivateAwake() override {
        view.XmasSceneView.ReadglassButtonTransform->SetActive(false);
        view.XmasSceneScrollRect->SetDirections(false, false);
        Node* tree = view.XmasSceneTransform->FindBelow("GuideTree");
        tree->Find("BuildGroup")->SetActive(false);
        tree->Find("BuildGroupChristmastree")->SetActive(true);
    }
};
WINDOW(XmasSceneCompleteShow2Controller, "ActivityBells/XmasSceneCompleteShow2")

}  // namespace

// ---- Its parts

static bool GoToMap() {
    if (SceneFsm::Instance().GetCurrSceneType() != SceneType::Activity) return false;
    if (!UIManager::Instance().IsChangingScene()) ClientMgr::Instance().BeforeEnterWorld({});
    return true;
}

bool XmasSceneController::Bind() {
    if (!view.FindChildren(Owner(), false)) return false;
    window = Owner().Get<CollectionMainUIController>();
    for (const XmasDecorationConfig& row : Bells().Decorations()) BindDecoration(row);
    auto preview = [] { UIManager::Instance().OpenWindow(Bells().WindowPath("XmasSceneCompleteShow2"), UIWindowType::PopupTip); };
    view.XmasSceneView.ReadglassButtonButton->OnClick(preview);
    view.AlbumButtonButton->OnClick(preview);
    view.CancelButtonButton->OnClick([this] { SwitchToNormalMode(); });
    view.ConfirmButtonButton->OnClick([this] { OnConfirmBuild(); });
    view.OffersTransform->Add<ActivityButtonListController>();
    Keep(EventDispatcher::Listen([this](const XmasDecorationUnlockStateChangedEvent& change) { OnDecorationStateChanged(change.DecorationId); }));
    UIManager::Instance().WhenClosed(window->WindowName(), UIRoot::Instance(), [] { GoToMap(); });
    Run(Begin());
    return true;
}

// The street stays until the loading screen covers it: behind it there is nothing.
bool XmasSceneController::Leave() { return GoToMap(); }

void XmasSceneController::BindDecoration(const XmasDecorationConfig& row) {
    Node* place = view.XmasSceneScrollRectContent->Find(row.ImageName);
    XmasDecorationElement element;
    element.BuildGroup = place ? place->Find("BuildGroup") : nullptr;
    element.BuildPoint = place ? place->Find("BuildPoint") : nullptr;
    if (!element.BuildGroup || !element.BuildPoint || !element.Price.Make(element.BuildPoint.Get())) {
        Log::Error("Decoration {} has no place in the street: node {} is missing or incomplete", row.DecorID, row.ImageName);
        return;
    }
    element.Guest = view.XmasSceneScrollRectContent->Find("Guests/" + row.ImageName);
    element.Price.Button->OnClick([this, id = row.DecorID] { SwitchToBuildMode(id); });
    decorations[row.DecorID] = element;
}

static const ActivityCardConfig* NextSpot() {
    const ActivityCardConfig* next = Bells().GetCardCanBuy();
    for (const ActivityCardConfig* card : Bells().Cards())
        if (!next && Bells().IsForSale(*card)) next = card;
    return next;
}

// First shows the place where something can be built; the tree if there is none.
Routine XmasSceneController::Begin() {
    co_await EndOfFrame();
    const ActivityCardConfig* next = NextSpot();
    for (auto& [id, element] : decorations)
        if (next ? next->CardID == id : Bells().IsGuideBuilding(id)) ScrollTo(id, 0);
}

void XmasSceneController::ScrollTo(int id, float seconds) {
    auto found = decorations.find(id);
    if (found == decorations.end()) return;
    const Node& place = *found->second.BuildGroup->Parent();
    float width = view.XmasSceneScrollRectContent->Size().x, seen = view.XmasSceneTransform->Size().x;
    float to = std::clamp((place.Anchored().x - seen / 2) / std::max(width - seen, 1.0f), 0.0f, 1.0f);
    view.XmasSceneScrollRect->Stop();
    if (seconds <= 0) return view.XmasSceneScrollRect->SetHorizontal(to);
    Tween::Value(view.XmasSceneScrollRect->Position().x, to, seconds,
                 [this](float part) { view.XmasSceneScrollRect->SetHorizontal(part); })
        .Ease(Ease::InOutQuad).On(*this);
}

// ---- The decorations

void XmasSceneController::RefreshDecorationsState() {
    if (Bells().AllStagesClaimed() && !Bells().HasFinalBuilding() && !std::exchange(celebrates, true)) Run(Celebrate());
    for (auto& [id, element] : decorations) Refresh(id, element);
    bool done = Bells().AllStagesClaimed() && Bells().HasFinalBuilding();   // the words belong to the lit tree
    view.ProgressImage->Owner().Parent()->SetActive(!done);
    view.AlbumButtonTransform->SetActive(!done);
    view.CountTransform->SetActive(!done);
    view.DoneTransform->SetActive(done);
    if (!Bells().CanPlay()) view.DoneTransform->SetAnchored({0, view.DoneTransform->Anchored().y});   // centred: no button is beside it
    view.AllMineTransform->SetActive(!done && !Bells().CanPlay());
    view.AllMineTransform->Get<Label>()->SetTerm("UI_bells_last_swaps");
}

void XmasSceneController::Refresh(int id, XmasDecorationElement& element) {
    const ActivityCardConfig* card = Bells().GetCard(id);
    bool mine = Bells().IsMine(id), chosen = id == decorationId, shines = mine && Bells().IsGuideBuilding(id) && Bells().HasFinalBuilding();
    element.BuildGroup->SetActive((mine && !shines) || chosen);
    element.BuildPoint->SetActive(card && Bells().IsForSale(*card) && !chosen);
    if (element.Guest) element.Guest->SetActive(mine);
    if (card) element.Price.PriceText->SetText(std::to_string(card->RedeemPrice));
    Breathing::Set(*element.Price.transform, card && card == Bells().GetCardCanBuy() && !decorationId);
    if (!Bells().IsGuideBuilding(id)) return;
    element.BuildGroup->Parent()->Find("BuildGroupChristmastree")->SetActive(shines);
    view.XmasSceneView.ReadglassButtonTransform->SetActive(mine && !shines);
}

// ---- Building

void XmasSceneController::SwitchToBuildMode(int id) {
    const ActivityCardConfig* card = Bells().GetCard(id);
    const XmasDecorationConfig* row = Bells().GetDecorationConfig(id);
    if (!card || !row || !Bells().IsForSale(*card) || id == decorationId) return;
    EndPreview();
    decorationId = id;
    Bells().Report(OpsEventAction::RedeemPop, false, std::to_string(id), Bells().MissingTokens(*card) == 0 ? "True" : "False");
    view.NameTextTextMesh->SetTerm(row->DecorName);
    view.StoryTextMesh->SetTerm(row->DecorName + "_text");
    view.BellText->SetText(std::to_string(card->RedeemPrice));
    Tweens::Of(*view.BuildGroupTransform).Complete();   // it may still be sinking
    view.BuildGroupTransform->SetActive(true);
    RefreshDecorationsState();
    CanvasGroup& preview = *decorations[id].BuildGroup->Get<CanvasGroup>();
    preview.Alpha = 0.45f;
    flash = Tween::Fade(preview, 1, 0.6f).Ease(Ease::InOutSine).BackAndForth();
    ScrollTo(id, 0.35f);
    if (!Bells().IsGuideBuilding(id)) return;
    Tween::After(0.3f, [this] {
        WorldGuideData guide{.step = GuideStepEnum::E_XmasBellActivityBuilding,
                             .subStep = 2,
                             .target = view.ConfirmButtonTransform,
                             .tutorialId = 40005,
                             .hasCircle = true};
        guide.callback = [this] { OnConfirmBuild(); };
        WorldGuideManager::Instance().TryShowGuide(guide);
    }).On(*this);
}

void XmasSceneController::EndPreview() {
    flash.Kill();
    if (auto chosen = decorations.find(std::exchange(decorationId, 0)); chosen != decorations.end())
        chosen->second.BuildGroup->Get<CanvasGroup>()->Alpha = 1;
}

void XmasSceneController::SwitchToNormalMode() {
    EndPreview();
    if (Node& sheet = *view.BuildGroupTransform; sheet.Active())   // sinks, as it has risen
        Tween::MoveAnchored(sheet, {0, -sheet.Size().y}, 0.16f).OnComplete([&sheet] {
            sheet.SetActive(false);
            sheet.SetAnchored({});
        });
    RefreshDecorationsState();
}

void XmasSceneController::OnConfirmBuild() {
    if (decorationId == 0 || Bells().IsMine(decorationId) || Bells().Buy(decorationId)) return;   // the event of the purchase does the rest
    CollectionLackController::Open(Bells(), decorationId);
}

void XmasSceneController::OnDecorationStateChanged(int id) {
    SwitchToNormalMode();
    if (auto found = decorations.find(id); found != decorations.end()) {
        Sound::Instance().PlayEffect("sfx_bell_use");
        Node& built = *found->second.BuildGroup;
        built.SetScale(0.7f);
        Tween::Scale(built, 1, 0.45f).Ease(Ease::OutBack);
    }
    if (window && InFront()) window->OnReloadWindow();   // perhaps a gift is due
    Run(GoOn());
}

// To the next place, once the player has seen what was built, and the gift for it.
Routine XmasSceneController::GoOn() {
    do co_await Seconds(1.2f);
    while (!InFront());
    const ActivityCardConfig* next = NextSpot();
    if (next && !decorationId) ScrollTo(next->CardID, 0.8f);
}

// ---- The feast

bool XmasSceneController::InFront() const { return window && UIManager::Instance().Front({}) == window.Get(); }

// Waits until the player can see it.
Routine XmasSceneController::Celebrate() {
    do co_await Seconds(0.4f);
    while (!InFront() || Bells().HasGifts());        // the last gift is shown first
    if (!Bells().ShouldPlayFinalBuildingAnimation()) co_return;
    for (auto& [id, element] : decorations) {
        if (!Bells().IsGuideBuilding(id)) continue;
        ScrollTo(id, 0.8f);
        co_await Seconds(0.9f);
        RefreshDecorationsState();
        Node& tree = *element.BuildGroup->Parent()->Find("BuildGroupChristmastree");
        tree.Get<CanvasGroup>()->Alpha = 0;
        element.BuildGroup->SetActive(true);         // the plain tree stays until the lit one has faded in
        Tween::Fade(*tree.Get<CanvasGroup>(), 1, 0.9f).OnComplete([plain = element.BuildGroup] { plain->SetActive(false); });
    }
    CommonUtils::PlayMusicOnce(Bells().VictoryMusic());
    static constexpr const char* rockets[] = {"FX_Firework_Yellow", "FX_Firework_Left", "FX_Firework_Right"};
    for (const char* rocket : rockets) {
        view.XmasSceneScrollRectContent->Find(rocket)->SetActive(true);
        co_await Seconds(0.6f);
    }
    co_await Seconds(4);
    CommonUtils::PlayWindowMusic(Bells().Music());
}

// ---- The first visit

void XmasSceneController::ShowLesson() {
    for (auto& [id, element] : decorations) {
        if (!Bells().IsGuideBuilding(id) || Bells().IsMine(id) || !element.BuildPoint->Active()) continue;
        WorldGuideData guide{.step = GuideStepEnum::E_XmasBellActivityBuilding,
                             .subStep = 1,
                             .target = element.Price.transform,
                             .tutorialId = 40007,
                             .isSave = false,
                             .hasCircle = true};
        guide.callback = [this, id = id] { SwitchToBuildMode(id); };
        WorldGuideManager::Instance().TryShowGuide(guide);
        return;
    }
}
