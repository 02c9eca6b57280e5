#include "game/lobby/worldmap/LevelController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/LevelTables.h"
#include "game/config/MapTables.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/StartUIController.h"
#include "game/lobby/worldmap/KeyBoxController.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/ui/widgets/ZQEmptyButton.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelModel.h"
#include "game/world/LevelUtils.h"
#include "game/world/RoundModel.h"
#include "game/world/WorldModel.h"

COMPONENT(LevelController)

static const char* PictureOf(LevelState state) {
    switch (state) {
    case LevelState::Normal: return "WorldCommon:dot_5";
    case LevelState::Star1: return "WorldCommon:dot_1";
    case LevelState::Star2: return "WorldCommon:dot_2";
    case LevelState::StarFull: return "WorldCommon:dot_3";
    case LevelState::Reunlock: return "WorldCommon:dot_4";
    default: return "WorldCommon:dot_6";
    }
}

void LevelController::Created() {
    if (!view.FindChildren(Owner())) return;
    if (auto* area = Owner().Get<ZQEmptyButton>()) Keep(area->OnPointClick.Add([this] { Onclick(); }));
}

void LevelController::OnEnabled() {
    if (TheLevelModel && TheLevelModel->LevelState == LevelState::Normal) Refresh();
}

void LevelController::Init(std::shared_ptr<LevelModel> level) {
    TheLevelModel = std::move(level);
    Refresh();
}

void LevelController::Refresh() {
    if (!TheLevelModel || !view.transform) return;
    view.Animator->SetEnabled(false);
    switch (TheLevelModel->LevelState) {
    case LevelState::Hide:
        HideBox();
        Owner().SetActive(false);
        break;
    case LevelState::Locked: ShowLocked(); break;
    case LevelState::KeyBox: ShowKeyBox(); break;
    default: ShowImage();
    }
    view.KeyTransform->SetActive(TheLevelModel->KeyState == KeyState::Normal && TheLevelModel->StaticData()->UnlockFragment > 0);
    if (Owner().ActiveInTree()) StartGuider();
}

// The key box is the dot's sibling.
void LevelController::HideBox() {
    Node* slot = Owner().Parent();
    if (slot && slot->ChildCount() > 1) slot->Child(1)->SetActive(false);
}

void LevelController::ShowImage() {
    HideBox();
    Owner().SetActive(true);
    view.DotNumberTransform->SetActive(true);
    view.DotNumberText->SetText(TheLevelModel->StaticData()->displayId);
    view.DotImage->SetSprite(PictureOf(TheLevelModel->LevelState));
    if (TheLevelModel->LevelState != LevelState::Normal) return;
    Owner().SetScale(1);
    view.Animator->SetEnabled(true);
    view.Animator->Play("normal");
}

// The locked dots of a round pop up one after the other.
void LevelController::ShowLocked() {
    HideBox();
    view.DotNumberTransform->SetActive(false);
    view.DotImage->SetSprite(PictureOf(LevelState::Locked));
    Owner().SetScale(0.5f);
    Owner().SetActive(false);
    float wait = static_cast<float>(TheLevelModel->Idx() - TheLevelModel->FirstLevelIdInThisRound) * 0.003f;
    Tween::After(wait, [this] {
        Owner().SetActive(true);
        Tween::Scale(Owner(), 1, 0.4f);
    }).On(*this).RealTime();
}

void LevelController::ShowKeyBox() {
    Owner().SetActive(false);
    Node* slot = Owner().Parent();
    if (!slot) return;
    keyBoxCtr = slot->GetBelow<KeyBoxController>();
    if (keyBoxCtr) return keyBoxCtr->Refresh();
    Node* box = Templates::Instance().Make("UI/Common/BoxDot", slot);
    if (!box) return;
    box->SetName("Box");
    const WorldModel* world = ClientMgr::Instance().GetWorldModel();
    const RoundModel* round = world ? world->GetRoundModelByLevelIdx(TheLevelModel->Idx()) : nullptr;
    const RoundModel* before = round ? world->GetRoundModelByRoundId(round->StaticData->Id - 1) : nullptr;
    auto& controller = box->GetOrAdd<KeyBoxController>();
    keyBoxCtr = controller;
    controller.Init({TheLevelModel, before ? before->StaticData->UnlockFragmentCount : 0});
}

void LevelController::Onclick() {
    if (!TheLevelModel || TheLevelModel->LevelState == LevelState::Locked) return;
    if (TheLevelModel->LevelState == LevelState::StarFull) UIManager::Instance().OpenWindow("Common/FindJob", UIWindowType::Normal);
    else OpenStart();
}

void LevelController::OpenStart() { StartUIController::Open(TheLevelModel); }

// ---- Guides

static constexpr int keyLevel = 1111, nextToKeyLevel = 1112, laterLevel = 1121;

void LevelController::StartGuider() {
    WorldGuideManager& guides = WorldGuideManager::Instance();
    int first = CommonUtils::GetFirstReunlockLevel(ClientMgr::Instance().CurrWorldId());
    if (!guides.IsFinished(GuideStepEnum::E_CollectFrag) && TheLevelModel->Idx() == 11 && CommonUtils::IsPassedLevel(keyLevel) &&
        !CommonUtils::IsPassedLevel(nextToKeyLevel) && !CommonUtils::IsPassedLevel(laterLevel))
        UIRoot::Instance().Run(Guide(this, GuideStepEnum::E_CollectFrag));
    else if (!guides.IsFinished(GuideStepEnum::E_ReUnlockLv) && TheLevelModel->Idx() == first)
        UIRoot::Instance().Run(Guide(this, GuideStepEnum::E_ReUnlockLv));
}

Routine LevelController::Guide(Ref<LevelController> dot, GuideStepEnum step) {
    bool collects = step == GuideStepEnum::E_CollectFrag;
    WorldGuideManager::Instance().Announce(step);
    if (collects) WorldGuideManager::Instance().On_E_CollectFrag = true;
    co_await Seconds(0.2f);
    co_await NextFrame();
    if (WorldController* map = WorldController::Instance(); map && dot)
        map->ScrollToLevel(collects ? nextToKeyLevel : dot->TheLevelModel->Idx(), false);
    co_await Seconds(0.2f);
    co_await NextFrame();
    if (!dot) co_return;
    auto tap = [dot] {
        if (dot) dot->Onclick();
    };
    WorldGuideData data{.step = step, .target = dot->Owner(), .callback = tap, .tutorialId = collects ? 501 : 401, .isSave = !collects};
    data.hasCircle = !collects;
    data.radiusOffset = collects ? 30 : 0;
    WorldGuideManager::Instance().TryShowGuide(data);
}
