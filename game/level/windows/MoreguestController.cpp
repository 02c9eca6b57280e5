#include "game/level/windows/MoreguestController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/core/OwnedBy.h"
#include "game/economy/DiamondModel.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/DiscontinueWarningController.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/session/GameCommonConst.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelBoosts.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/windows/LevelFailedUIController.h"
#include "game/services/MonetizationEvents.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"

WINDOW(MoreguestController, "Common/Moreguest")

MoreguestController* MoreguestController::Open(LevelCollection& level) {
    return UIManager::Instance().OpenWindow<MoreguestController>(
        "Common/Moreguest", UIWindowType::Normal, [&level](MoreguestController& window) { window.Init(level); });
}

void MoreguestController::PrivateAwake() {
    view.ButtonOKButton->OnClick([this] { OnClickOk(); });
    view.ButtonBuyButton->OnClick([this] { OnClickBuy(); });
    view.VideoButtonButton->OnClick([this] { OnClickVideo(); });
}

void MoreguestController::Init(LevelCollection& lost) {
    level = &lost;
    const LevelResult& result = *level->LevelResult;
    boostType = result.TriggeredFailedType != GameFailedTypeEnum::E_None ? BoostTypeEnum::E_Resurgence
                : result.TriggeredEndType == GlobalLimitType::TimeOut    ? BoostTypeEnum::E_AddTime
                                                                         : BoostTypeEnum::E_AddCustomer;
    const BoostConfig* row = FindRow(*level->BoostConfigs, boostType, &BoostConfig::BoostId);
    if (!row) return;
    std::string text = boostType == BoostTypeEnum::E_Resurgence ? "secondchance" : boostType == BoostTypeEnum::E_AddTime ? "time" : "customer";
    int amount = boostType == BoostTypeEnum::E_AddTime ? LevelBoosts::SecondsPerChance(row->Duration) : LevelBoosts::GuestsPerChance();
    view.TitleTextText->SetTerm("&key.Game_more_" + text + "_title");
    view.OfferText->SetText(Text("&key.Game_more_" + text + "_tips", amount));
    view.VideoOfferText->SetText(Text("&key.Game_more_" + text + "_tips", amount / 3));
    view.IconImage->SetSprite("UICommon:" + row->Image);

    bool video = AdLogicManager::Instance().ShouldShowRV(RewardedVideoPositionEnum::E_GameBoost, true) && boostType != BoostTypeEnum::E_Resurgence &&
                 GameStaticMemberManager::Instance().SecondChanceBoostTime <= GameCommonConst::C_UseSecondChanceVideoLimit;
    view.VideoButtonTransform->SetActive(video);
    int held = GameHelper::GetBoostCount(boostType);
    currentBoostPrice = GameHelper::GetBoostPriceInGame(*level, boostType);
    view.HeldText->SetText(Text("UI_revive_held", held));
    view.CostText->SetText(std::to_string(currentBoostPrice));
    view.ButtonOKTransform->SetActive(held > 0);
    view.ButtonBuyTransform->SetActive(held < 1);
}

void MoreguestController::OnClickOk() {
    if (GameHelper::UseBoost(boostType)) CloseWindowWithinUIMgr();
}

void MoreguestController::OnClickBuy() {
    ItemChangeReasonArgs reason{ItemChangeReason::BuyInLevelBoost, std::to_string(level->Number())};
    StoreUIModel& store = StoreUIModel::Instance();
    if (!DiamondModel::Instance().CostDiamond(currentBoostPrice, reason))
        return store.OpenStore(UIWindowType::Normal, StoreType::Giftbag,
                               {.placement = MonetizationIAPEventPlacement::PlacementLevelFail, .data1 = std::to_string(level->LevelId)});
    store.AddBoostBuyCount(boostType, 1);
    store.AddBoost(boostType, 1, reason);
    OnClickOk();
}

void MoreguestController::OnClickVideo() {
    auto ended = [this](bool watched) {
        if (!watched) return Close();
        AdLogicManager::ReportReward(RewardedVideoPositionEnum::E_GameBoost,
                                     {.data1 = boostType == BoostTypeEnum::E_AddTime ? "E_AddTime" : "E_AddCustomer"});
        GameEventDispatcher::Dispatch(UseVideoBoostEvent{boostType});
        CloseWindowWithinUIMgr();
    };
    AdLogicManager::Instance().TryShowRewardedVideo(RewardedVideoPositionEnum::E_GameBoost, OwnedBy(*this, ended));
}

// Asks first if the player would lose something in an event.
void MoreguestController::Close() {
    if (!IsOpen()) return;
    LevelCollection& lost = *level;
    CloseWindowWithinUIMgr();
    std::function<void()> failed = [&lost] {
        if (!ActivityUtils::LevelsOf(lost).OnGameFail(lost)) LevelFailedUIController::Open(lost);
    };
    std::function<void()> giveUp = [&lost, failed] {
        ActivityUtils::OnLevelLost(lost, false);
        GameGuideManager::Instance().OnGameEvent(
            {.GuideEventType = GGEventTypeEnum::PopLevelFailedUI, .ParamId = lost.LevelId, .EndAction = OwnedBy(*lost.MapRoot, failed)});
    };
    if (!DiscontinueWarningController::Open(lost, OwnedBy(*lost.MapRoot, [&lost] { Open(lost); }), giveUp, true)) giveUp();
}
