#include "game/lobby/worldmap/ChooseTheWorldUIController.h"

#include "engine/core/Layout.h"
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Template.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/MusicUtils.h"
#include "game/core/Ratio.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/TipRewardController.h"
#include "game/lobby/worldmap/ChooseTheWorldRewardUIController.h"
#include "game/lobby/worldmap/ChooseWorldModel.h"
#include "game/lobby/worldmap/UINewWorldController.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/lobby/worldmap/WorldScrollMapController.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/services/ZIRA.h"
#include "game/ui/UiUtils.h"
#include "game/ui/effects/Breathing.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "game/world/LevelUtils.h"

WINDOW(ChooseTheWorldUIController, ChooseTheWorldUIController::Path)

ChooseTheWorldUIController* ChooseTheWorldUIController::Open() {
    return UIManager::Instance().OpenWindow<ChooseTheWorldUIController>(Path, UIWindowType::Normal);
}

void ChooseTheWorldUIController::PrivateAwake() {
    CommonUtils::PlayWindowMusic("bgm_worldselect");
    Node& list = *view.WorldsScrollRectContent;
    for (const WorldProgress& world : ChooseWorldModel::Worlds())
        if (Node* card = Templates::Instance().Make("UI/ChooseTheWorld/ChooseTheWorldItem_1", &list))
            card->Add<ChooseTheWorldItemController>().Init(world);
    Templates::Instance().Make("UI/ChooseTheWorld/ChooseTheWorldItem_2", &list);
    Layout::Now();
    ScrollToCurrWorld();
}

void ChooseTheWorldUIController::OnCloseWindow(bool) { CommonUtils::PlayPlaceMusic(); }

void ChooseTheWorldUIController::ScrollToCurrWorld() {
    Node& list = *view.WorldsScrollRectContent;
    int last = static_cast<int>(WorldConfigManager::Instance().WorldConfigs.size());
    if (Node* card = list.Child(std::clamp(ClientMgr::Instance().CurrWorldId(), 1, std::max(last, 1)) - 1))
        view.WorldsScrollRect->SetHorizontal(CommonUtils::CalculateHCenterNormalizedPosition(*view.WorldsScrollRect, *card).x);
}

// ---- A card

void ChooseTheWorldItemController::Init(const WorldProgress& progress) {
    wpData.emplace(progress);
    if (!view.FindChildren(Owner())) return;
    view.CountryButtonButton->OnClick([this] { OnBtnSelectCountry(); });
    TipBubble::ShowOnTap(*view.PromptImageButton, [this] { OnBtnBox(); });
    Refresh();
}

void ChooseTheWorldItemController::Refresh() {
    const WorldConfig& world = *wpData->mWorldConfig;
    view.WorldNameText->SetText(Text(world.WorldName));
    view.CountryImage->SetSprite(fmt::format("ChooseWorldAtlas:CountryItem_{}_{}", world.WorldId, wpData->isUnlock ? "Enabled" : "Disabled"));
    view.LockTransform->SetActive(!wpData->isUnlock);
    view.LightsTransform->SetActive(wpData->isUnlock);
    int step = wpData->GetCurrStarStep();
    view.SliderGroupTransform->SetActive(wpData->isUnlock && step != -1);
    view.CompleteGroupTransform->SetActive(wpData->isUnlock && step == -1);
    if (!wpData->isUnlock || step == -1) return;
    int all = wpData->totalLevelAmount, amount = std::min(wpData->Amount(step), all);   // there may be more of them than the step takes
    view.StarsImage->SetFill(Filled(Ratio(amount, all)));
    view.NumberText->SetText(fmt::format("{}/{}", amount, all));
    view.LevelsText->SetText(Text("UI_worldselect_levels", step));
    view.StepText->SetText(std::to_string(step));
    view.BadgeTransform->SetActive(wpData->CanClaimReward());
    Breathing::Set(*view.PromptImageTransform, wpData->CanClaimReward());
}

void ChooseTheWorldItemController::OnBtnBox() {
    int step = wpData->GetCurrStarStep();
    if (step == -1) return;
    RewardList rewards = CommonUtils::RewardStringToData(wpData->Rewards(step));
    if (!wpData->CanClaimReward()) {
        TipRewardController::ShowTipMsg(rewards, *view.PromptImageTransform);
        return;
    }
    ChooseWorldModel::GetReward(*wpData, step);
    Refresh();
    ChooseTheWorldRewardUIController::Open(step, rewards);
}

void ChooseTheWorldItemController::Enter(int worldId) {
    view.CountryButtonButton->SetInteractable(false);
    ClientMgr& client = ClientMgr::Instance();
    client.BeforeEnterWorld({.WorldId = worldId, .Navigate = true, .IsOtherEnter = worldId != client.CurrWorldId()});
}

void ChooseTheWorldItemController::OnBtnSelectCountry() {
    int id = wpData->mWorldConfig->WorldId;
    if (wpData->isUnlock) {
        Enter(id);
        return ZIRA::Instance().SendGameEvent(GameEventType::GameEventEnterWorld, std::to_string(id));
    }
    if (KeyModel::Instance().TotalKeyCount() < CommonUtils::GetBeforeWorldMaxKeyNum(id)) {
        NoticeController::Open(*this, {.DescString = Text("UI_worldselect_locked_tip")});
        return;
    }
    // The journey to a new world starts from the world before it.
    ClientMgr::Instance().EndWorldCallBack = [id] {
        if (WorldController* map = WorldController::Instance(); map && map->ScrollMapController) map->ScrollMapController->JumpTo(1);
        UINewWorldController::Open(id, UIWindowType::PopupTip);
    };
    Enter(id - 1);
}
