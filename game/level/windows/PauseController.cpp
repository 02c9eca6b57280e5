#include "game/level/windows/PauseController.h"

#include "engine/Engine.h"
#include "engine/core/LayoutGroup.h"
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/EnergyModel.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/DiscontinueWarningController.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/offers/NoticeGetPropsController.h"
#include "game/level/roles/ComboManager.h"
#include "game/level/session/BoostHelper.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/windows/BubbleGroupController.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/level/windows/ExitController.h"
#include "game/level/windows/LevelStartModel.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ItemChange.h"
#include "game/shop/prompts/PropPurchaseUIModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/SetModel.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/Notice3Controller.h"

WINDOW(PauseController, "Common/Pause")

PauseController* PauseController::Open(LevelCollection& level) {
    return UIManager::Instance().OpenWindow<PauseController>("Common/Pause", UIWindowType::Normal,
                                                             [&](PauseController& window) { window.Init(level); });
}

void PauseController::PrivateAwake() {
    SetModel& settings = SetModel::Instance();
    view.BGMToggleToggle->SetQuietly(!settings.MusicClose());
    view.AudioToggleToggle->SetQuietly(!settings.SoundClose());
    Keep(view.BGMToggleToggle->Changed.Add([&settings](bool on) { settings.SetMusicClose(!on); }));
    Keep(view.AudioToggleToggle->Changed.Add([&settings](bool on) { settings.SetSoundClose(!on); }));
    view.ContinueButtonButton->OnClick([this] { OnClickContinue(); });
    view.HelpButtonButton->OnClick([this] { BubbleGroupController::Show(view.BubbleGroupView, !level->IsOrdinary()); });
    view.Boost1View.Button->OnClick([this] { OnClickBoost(0); });
    view.Boost2View.Button->OnClick([this] { OnClickBoost(1); });
    view.Boost3View.Button->OnClick([this] { OnClickBoost(2); });
    view.Boost4View.Button->OnClick([this] { OnClickBoost(3); });
    Keep(EventDispatcher::Listen([this](const RefreshBoostStoreEvent&) { OnBoostsChanged(); }));
    Keep(EventDispatcher::Listen([this](const EnergyChangedEvent& now) { view.ReplayCostTransform->SetActive(!now.IsEnergyUnlimited); }));
    view.ExitButtonButton->OnClick([this] { OnClickExit(); });
    view.ReplayButtonButton->OnClick([this] { OnClickReplay(); });
}

void PauseController::Init(LevelCollection& paused) {
    level = &paused;
    view.TitleTextText->SetText(ActivityUtils::LevelName(paused));
    view.ReplayButtonTransform->SetActive(paused.IsOrdinary());   // events start their levels in their own ways
    size_t boosts = Offers().size();
    bool four = boosts > 3;
    view.Boost3View.transform->SetActive(boosts > 2);
    view.Boost4View.transform->SetActive(four);
    view.BoostsTransform->Get<LayoutGroup>()->SetSpacing({four ? 8.0f : 22.0f, 0});
    view.BoostsTransform->SetScale(four ? 0.95f : 1);
    view.ReplayCostTransform->SetActive(!EnergyModel::Instance().IsEnergyUnlimited());
    GameEventDispatcher::Dispatch(GamePauseEvent{});
    DrawBoosts();
}

void PauseController::OnReloadWindow() {
    asks = false;
    DrawBoosts();
}

void PauseController::OnCloseWindow(bool) {
    GameEventDispatcher::Dispatch(GameResumeEvent{});
}

// ---- Boosts

std::vector<PauseController::Offer> PauseController::Offers() {
    LevelResult& result = *level->LevelResult;
    std::array slots{&view.Boost1View, &view.Boost2View, &view.Boost3View, &view.Boost4View};
    std::vector<Offer> offers;
    auto add = [&](BoostTypeEnum boost, bool& inUse) { offers.push_back({boost, *slots[offers.size()], inUse}); };
    const ActivityLevelInterface& levels = ActivityUtils::LevelsOf(*level);
    bool coinsHelp = LevelStartModel::Helps(BoostTypeEnum::E_DoubleProfit, *level->CopyConfig, levels);
    add(BoostTypeEnum::E_SuperCook, result.UseSuperCookBoost);
    if (coinsHelp) add(BoostTypeEnum::E_DoubleProfit, result.UseDoubleCoinBoost);
    add(BoostTypeEnum::E_InstantCook, result.UseInstantBoost);
    // Only feasts offer the fourth boost, and of these only the ones that sell boosts.
    if (coinsHelp && !level->IsOrdinary() && levels.TakesFreeBoosts() && levels.SellsBoosts())
        add(BoostTypeEnum::E_AddComboTime, result.UseAddComboTimeBoost);
    return offers;
}

void PauseController::DrawBoosts() {
    const ActivityLevelInterface& levels = ActivityUtils::LevelsOf(*level);
    const std::vector<int> suggested = levels.SuggestedBoosts(*level->CopyConfig);
    for (size_t place = 0; Offer& offer : Offers()) {
        bool on = chosen[place++] || offer.inUse;
        BoostHelper::InitButton(*offer.button.transform, offer.type, on, 0);
        offer.button.IconImage->SetSprite(fmt::format("UICommon:boost_{}", static_cast<int>(offer.type)));
        if (!levels.SellsBoosts()) {                 // the player can only switch on what they have
            offer.button.AddGroupTransform->SetActive(false);
            offer.button.IconImage->SetPale(!on && GameHelper::GetBoostCount(offer.type) < 1);
        }
        offer.button.Image->SetSprite(on ? "UICommon:cell_gold" : "UICommon:cell");
        bool free = ActivityUtils::IsFree(*level, offer.type);
        offer.button.FreeGroupTransform->SetActive(free);
        offer.button.RecommendGroupTransform->SetActive(!free && std::ranges::count(suggested, static_cast<int>(offer.type)) > 0);
    }
}

// The player chooses again from what they have now. In events the boost was bought for this level, so the choice stays.
void PauseController::OnBoostsChanged() {
    if (level->IsOrdinary()) chosen = {};
    DrawBoosts();
}

void PauseController::OnClickBoost(size_t place) {
    Offer offer = Offers()[place];
    if (offer.inUse) {
        if (ActivityUtils::IsFree(*level, offer.type))
            NoticeController::Open(*this, {.DescString = Text("&key.UI_winstreak_tip_boost_noneed"), .HasCloseButton = false});
    } else if (!GameHelper::CheckIsBoostUnlock(offer.type)) {
        const BoostConfig* row = StoreUIModel::Instance().GetBoostConfigByBoostId(offer.type);
        if (row) Notice3Controller::Open(row->UnlockLevel, row->Name);
    } else if (GameHelper::GetBoostCount(offer.type) < 1) {
        if (!ActivityUtils::LevelsOf(*level).SellsBoosts()) return CommonUtils::ShowCommonWarning("UI_store_none_left");
        const BoostConfig* row = StoreUIModel::Instance().GetBoostConfigByBoostId(offer.type);
        int goods = GameConfigManager::Instance().GetUtilityIdbyRewardId(static_cast<int>(offer.type));
        if (level->IsOrdinary()) PropPurchaseUIModel::Instance().OpenPropPurchase(goods);
        else if (row) NoticeGetPropsController::Open(*row, *level, OwnedBy(*this, [this, place] { OnClickBoost(place); }));
    } else {
        chosen[place] = !chosen[place];
        DrawBoosts();
    }
}

void PauseController::OnClickContinue() {
    if (!IsClosing()) {
        const ItemChangeReasonArgs reason{ItemChangeReason::PauseLevel, std::to_string(level->Number())};
        for (size_t place = 0; Offer& offer : Offers()) {
            bool wanted = std::exchange(chosen[place++], false) && !offer.inUse;
            if (!wanted || !StoreUIModel::Instance().UseBoost(offer.type, 1, reason)) continue;
            offer.inUse = true;
            if (offer.type == BoostTypeEnum::E_SuperCook) level->DeskCtr->SwitchToSuperCookHalfway();
            if (offer.type == BoostTypeEnum::E_InstantCook) level->DeskCtr->SwitchToInstantCookHalfway();
            if (offer.type == BoostTypeEnum::E_AddComboTime) level->ComboMgr->SetNextComboAndTickTime(false);
        }
        ActivityUtils::OnBoostsTaken(*level);
    }
    Close();
}

// ---- Leaving and restarting

// An event may warn first, such as of what would be lost. On the mountain and in the tournament, that warning replaces the usual question.
void PauseController::OnClickExit(bool quits) {
    std::function<void()> onLeft = [quits] {
        UIManager::Instance().CloseWindow("Common/Pause");
        if (quits) Engine::Current().Quit();
    };
    std::function<void()> ask = OwnedBy(*this, [this, onLeft] { asks = ExitController::Open(*level, onLeft); });
    std::function<void()> stay, leave = ask;
    if (!level->IsOrdinary() && !ActivityUtils::IsActivityAvailableInGameState(level->ActivityType)) {
        stay = OwnedBy(*this, [this] { OnClickContinue(); });
        leave = OwnedBy(*this, [this, onLeft] { ExitController::Leave(*level, onLeft); });
    }
    asks = DiscontinueWarningController::Open(*level, stay, leave, false);
    if (!asks) ask();
}

// A restart loses everything collected in this try, and its boosts. The player is only asked if the week's winning streak is at stake.
void PauseController::OnClickReplay() {
    if (!EnterGamePreController::EnsureEnergy()) return;   // asked before this try is given up
    std::function<void()> restart = [level = level] {
        if (SceneFsm::Instance().IsLeaving()) return;   // the next try would be paid for, but not played
        ActivityUtils::OnLevelLost(*level, true);
        level->LevelResult->TellGuild();
        level->LevelResult->SendEvent(false);
        GameGuideManager::Instance().Reset();        // its lesson will come in the next try
        EnterGamePreController::Retry(*level);
    };
    std::function<void()> replay = OwnedBy(*this, [this, restart] {
        if (IsClosing()) return;
        asks = true;                                 // has given up: a player who closes the game now is not asked
        UIManager::Instance().WhenClosed("Common/Pause", *level->MapRoot, restart);
        Close();
    });
    if (!ActivityUtils::WarnBeforeGivingUp(*level, {}, replay, false)) replay();
}
