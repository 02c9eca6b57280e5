#include "game/level/story/PlotDialogueController.h"

#include "engine/core/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/story/PlotManager.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"

WINDOW(PlotDialogueController, PlotDialogueController::Path)

static constexpr float fading = 0.2f;

static Tween Fade(Node& node, float alpha) { return Tween::Fade(node.GetOrAdd<CanvasGroup>(), alpha, fading).RealTime(); }

PlotDialogueController* PlotDialogueController::Open() {
    auto* open = UIManager::Instance().GetUIWindow<PlotDialogueController>(Path);
    return open && open->IsOpen() ? open : UIManager::Instance().OpenWindow<PlotDialogueController>(Path, UIWindowType::Normal);
}

void PlotDialogueController::End() { UIManager::Instance().CloseWindow(Path); }

void PlotDialogueController::PrivateAwake() {
    view.BlackNextButtonButton->OnClick([this] { OnMaskBtnClicked(); });
    view.SkipButtonButton->OnClick([this] {
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventPlot, std::to_string(part.levelId));
        PlotManager::Instance().StoryEnd();
    });
    for (Node* each : Parts()) {
        each->SetActive(false);
        each->GetOrAdd<CanvasGroup>().Alpha = 0;
    }
}

void PlotDialogueController::OnCloseWindow(bool) {
    if (view.MaskTransform->Active() && !UIManager::Instance().IsChangingScene()) FadeOut();
    PlotManager::Instance().StoryEnd(false);
}

void PlotDialogueController::PopIn() {
    Owner().GetOrAdd<CanvasGroup>().Alpha = 0;
    Fade(Owner(), 1);
    for (auto [bar, away] : {std::pair{&*view.TopTransform, 200.0f}, {&*view.BottomTransform, -200.0f}}) {
        Vec2 place = bar->Local();
        bar->SetLocal(place + Vec2{0, away});
        Tween::Move(*bar, place, 0.3f);
    }
}

// A copy fades, and its bars leave as they came, while the game already goes on.
void PlotDialogueController::FadeOut() {
    Node& rest = Owner().Find("PlotDialogue")->Copy(&UIRoot::Instance().mRoot());
    CanvasGroup& all = rest.Add<CanvasGroup>();
    all.Interactable = all.BlocksTaps = false;
    all.Alpha = Owner().GetOrAdd<CanvasGroup>().Alpha;   // the player may skip the scene while it fades in
    Fade(rest, 0).OnComplete([&rest] { rest.Destroy(); });
    for (auto [bar, away] : {std::pair{"BlackMask/TopImage", 200.0f}, {"BlackMask/BottomImage", -200.0f}}) {
        Node& leaving = *rest.Find(bar);
        Tween::Move(leaving, leaving.Local() + Vec2{0, away}, fading).RealTime();
    }
}

std::array<Node*, 5> PlotDialogueController::Parts() const {
    return {&*view.MaskTransform, &*view.InputTransform, &*view.SkipButtonTransform, &*view.LeftRootTransform, &*view.RightRootTransform};
}

void PlotDialogueController::Show(Node& node, bool visible) {
    Tweens::Of(node).Kill();
    if (visible) node.SetActive(true);
    Fade(node, visible ? 1.0f : 0.0f).OnComplete([&node, visible] { node.SetActive(visible); });
}

void PlotDialogueController::Wait() {
    speaks = false;
    for (Node* each : Parts()) Show(*each, false);
}

void PlotDialogueController::PlayDialogStory(const PlotDataConfig& next) {
    part = next;
    bool atRight = part.rolesNameposition != 0;
    Node* silent = &*(atRight ? view.LeftRootTransform : view.RightRootTransform);
    for (Node* each : Parts()) Show(*each, each != silent);
    view.LeftTitleTransform->SetActive(!atRight);
    view.RightTitleTransform->SetActive(atRight);
    if (atRight) ShowSpeaker(right, *view.RightRootTransform, *view.RightNameText);
    else ShowSpeaker(left, *view.LeftRootTransform, *view.LeftNameText);
    const std::string& player = PlayerSave().RoleData.RoleName;
    view.LineText->SetText(Text(part.outputText, player));
    view.LineText->SetVisibleCharacters(0);
    shown = 0;
    speaks = true;
}

void PlotDialogueController::ShowSpeaker(Side& side, Node& root, Label& name) {
    enum { Player = 1, Assistant };                  // anybody else has a name
    const GlobalConfig& sizes = GameConfigManager::Instance().GlobalConfig;
    bool named = part.rolesType != Player && part.rolesType != Assistant;
    std::string speaker = named ? part.rolesName : std::to_string(part.rolesType);
    if (std::exchange(side.speaker, speaker) != speaker) {
        if (side.figure && root.Get<CanvasGroup>()->Alpha > 0) Fade(*side.figure, 0).OnComplete([gone = side.figure] { gone->Destroy(); });
        else if (side.figure) side.figure->Destroy();
        const std::string& player = PlayerSave().RoleData.RoleName;
        if (part.rolesType == Player && !player.empty()) name.SetPlainText(player);
        else name.SetTerm(part.rolesType == Player ? "Plot_NPC_Name_Chef" : part.rolesType == Assistant ? "Plot_NPC_Name_Assistant" : part.rolesName);
        MasterComponent* master = MasterComponent::Instance();
        if (part.rolesType == Player) side.figure = master && master->SkeletonFigure ? &master->SkeletonFigure->Owner().Copy(&root) : nullptr;
        else side.figure = part.rolesInText.empty() ? nullptr : Templates::Instance().Make("Character/" + part.rolesInText, &root);
        const auto& offset = part.rolesType == Player      ? sizes.Plot_protagonist_offset
                             : part.rolesType == Assistant ? sizes.Plot_assistant_offset
                                                           : sizes.Plot_NPC_offset;
        float zoom = part.rolesType == Player      ? sizes.Plot_protagonist_zoom
                     : part.rolesType == Assistant ? sizes.Plot_assistant_zoom
                                                   : sizes.Plot_NPC_zoom;
        if (side.figure) {
            side.figure->SetLocal(offset.size() < 2 ? Vec2{} : Vec2{static_cast<float>(offset[0]), static_cast<float>(offset[1])});
            side.figure->SetScale(zoom);
            side.figure->GetOrAdd<CanvasGroup>().Alpha = 0;
            Fade(*side.figure, 1);
        }
    }
    Ref<Figure> figure = side.figure ? side.figure->GetBelow<Figure>() : nullptr;
    if (!figure) return;
    if (part.animationTime == 0) figure->Play(part.npcAnimation);
    else figure->PlayOnce(part.npcAnimation, [figure, rest = part.standbyAnimation] { if (figure) figure->Play(rest); });
}

void PlotDialogueController::Step() {
    if (!speaks || !SceneWipe::IsOpen()) return;                         // nobody could read it yet
    float each = std::max(GameConfigManager::Instance().GlobalConfig.Plot_TextOutputSpeed, 0.001f);
    shown = std::min(shown + Clock::Instance().Delta() / each, static_cast<float>(view.LineText->CharacterCount()));
    view.LineText->SetVisibleCharacters(static_cast<int>(shown));
}

void PlotDialogueController::OnMaskBtnClicked() {
    if (!speaks || PlotManager::Instance().IsWalking()) return;
    auto all = static_cast<float>(view.LineText->CharacterCount());
    if (std::exchange(shown, all) < all) return;
    speaks = false;
    PlotManager::Instance().OnStepEnd();
}
