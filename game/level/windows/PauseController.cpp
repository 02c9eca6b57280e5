#include "game/level/windows/PauseController.h"

#include "engine/core/Engine.h"
#include "engine/motion/Animations.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"
#include "game/activity/checkchain/CheckChainModel.h"
#include "game/activity/framework/ActivityModelInterface.h"
#include "game/activity/framework/ActivityUtils.h"
#include "game/activity/framework/DiscontinueWarningController.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/tutorial/GameGuideManager.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/roles/ComboManager.h"
#include "game/level/session/BoostHelper.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/BubbleGroupController.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/level/windows/ExitController.h"
#include "game/level/windows/LevelStartModel.h"
#include "game/lobby/SetModel.h"
#include "game/services/ItemChange.h"
#include "game/shop/prompts/NoticeGetPropsController.h"
#include "game/shop/prompts/PropPurchaseUIModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/ui/EventDispatcher.h"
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
    view.HelpButtonButton->OnClick([this] { BubbleGroupController::Show(view.BubbleGroupView, !level.expired() && !level.lock()->IsOrdinary()); });
    view.Boost1View.Button->OnClick([this] { OnClickBoost(0); });
    view.Boost2View.Button->OnClick([this] { OnClickBoost(1); });
    view.Boost3View.Button->OnClick([this] { OnClickBoost(2); });
    view.Boost4View.Button->OnClick([this] { OnClickBoost(3); });
    Keep(EventDispatcher::Listen([this](const RefreshBoostStoreEvent&) { OnBoostsChanged(); }));
    Keep(EventDispatcher::Listen([this](const EnergyChangedEvent& now) { view.ReplayCostTransform->SetActive(!now.IsEnergyUnlimited); }));
    view.ExitButtonButton->OnClick([this] { AskToLeave(false); });
    view.ReplayButtonButton->OnClick([this] { OnClickReplay(); });
}

void PauseController::Init(LevelCollection& paused) {
    level = paused.SceneFsmGame->lvCollection;
    view.TitleTextText->SetText(ActivityUtils::LevelName(paused));
    view.ReplayButtonTransform->SetActive(paused.IsOrdinary());   // events start their levels in their own ways
    size_t boosts = Offers(paused).size();
    bool four = boosts > 3;
    view.Boost3View.transform->SetActive(boosts > 2);
    view.Boost4View.transform->SetActive(four);
    view.BoostsTransform->Get<LayoutGroup>()->SetSpacing({four ? 8.0f : 22.0f, 0});
    view.BoostsTransform->SetScale(four ? 0.95f : 1);
    view.ReplayCostTransform->SetActive(!EnergyModel::Instance().IsEnergyUnlimited());
    GameEventDispatcher::Dispatch(GamePauseEvent{});
    Animations::Instance().PauseBelow(paused.MapRoot->Owner());   // guests and steam too, so that nothing has to be drawn again
    chosen = {};
    DrawBoosts();
}

void PauseController::OnCloseWindow(bool) {
    Animations::Instance().PauseBelow({});
    if (!level.expired()) GameEventDispatcher::Dispatch(GameResumeEvent{});
}

// ---- Boosts

// If not, the player can only switch on boosts they already have.
static bool Sells(const LevelCollection& paused) {
    const ActivityLevelInterface* own = ActivityUtils::LevelsOf(paused);
    return !own || own->SellsBoosts();
}

std::vector<PauseController::Offer> PauseController::Offers(LevelCollection& paused) {
    LevelResult& result = *paused.LevelResult;
    std::vector<Offer> offers{{BoostTypeEnum::E_SuperCook, view.Boost1View, result.UseSuperCookBoost},
                              {BoostTypeEnum::E_InstantCook, view.Boost2View, result.UseInstantBoost}};
    const ActivityLevelInterface* own = ActivityUtils::LevelsOf(paused);
    if (!LevelStartModel::Helps(BoostTypeEnum::E_DoubleProfit, *paused.CopyConfig, own)) return offers;   // the fourth won't help either
    offers.push_back({BoostTypeEnum::E_DoubleProfit, view.Boost3View, result.UseDoubleCoinBoost});
    // Only feasts offer the fourth boost, and of these only the ones that sell boosts.
    if (own && own->TakesFreeBoosts() && own->SellsBoosts())
        offers.push_back({BoostTypeEnum::E_AddComboTime, view.Boost4View, result.UseAddComboTimeBoost});
    return offers;
}

void PauseController::DrawBoosts() {
    std::shared_ptr<LevelCollection> paused = level.lock();
    if (!paused) return;
    const std::vector<int> suggested = LevelStartModel::SuggestedFor(*paused->CopyConfig, ActivityUtils::LevelsOf(*paused));
    for (size_t place = 0; Offer& offer : Offers(*paused)) {
        bool on = chosen[place++] || offer.inUse;
        BoostHelper::InitButton(*offer.button.transform, offer.type, on, 0);
        if (!Sells(*paused)) {
            offer.button.AddGroupTransform->SetActive(false);
            offer.button.IconImage->SetPale(!on && GameHelper::GetBoostCount(offer.type) < 1);
        }
        offer.button.Image->SetSprite(on ? "UICommon:cell_gold" : "UICommon:cell");
        offer.button.RecommendGroupTransform->SetActive(std::ranges::count(suggested, static_cast<int>(offer.type)) > 0);
    }
}

// The player chooses again from what they have now. In events the boost was bought for this level, so the choice stays.
void PauseController::OnBoostsChanged() {
    if (std::shared_ptr<LevelCollection> paused = level.lock(); paused && paused->IsOrdinary()) chosen = {};
    DrawBoosts();
}

void PauseController::OnClickBoost(size_t place) {
    std::shared_ptr<LevelCollection> paused = level.lock();
    if (!paused) return;
    Offer offer = Offers(*paused)[place];
    if (offer.inUse) {
        if (ActivityUtils::IsFree(*paused, offer.type))
            NoticeController::Open(*this, {.DescString = Text("&key.UI_winstreak_tip_boost_noneed"), .HasCloseButton = false});
    } else if (!GameHelper::CheckIsBoostUnlock(offer.type)) {
        const BoostConfig* row = StoreUIModel::Instance().GetBoostConfigByBoostId(offer.type);
        if (row) Notice3Controller::Open(row->UnlockLevel, row->Name);
    } else if (GameHelper::GetBoostCount(offer.type) < 1) {
        if (!Sells(*paused)) return CommonUtils::ShowCommonWarning("UI_store_none_left");
        const BoostConfig* row = StoreUIModel::Instance().GetBoostConfigByBoostId(offer.type);
        int goods = GameConfigManager::Instance().GetUtilityIdbyRewardId(static_cast<int>(offer.type));
        if (paused->IsOrdinary()) PropPurchaseUIModel::Instance().OpenPropPurchase(goods);
        else if (row) NoticeGetPropsController::Open(*row, paused, OwnedBy(*this, [this, place] { OnClickBoost(place); }));
    } else {
        chosen[place] = !chosen[place];
        DrawBoosts();
    }
}

void PauseController::OnClickContinue() {
    std::shared_ptr<LevelCollection> paused = level.lock();
    if (paused && !IsClosing()) {
        int id = paused->IsOrdinary() ? paused->LevelId : paused->ActivityLevelId;
        for (size_t place = 0; Offer& offer : Offers(*paused)) {
            bool wanted = std::exchange(chosen[place++], false) && !offer.inUse;
            if (!wanted || !StoreUIModel::Instance().UseBoost(offer.type, 1, {ItemChangeReason::PauseLevel, std::to_string(id)})) continue;
            offer.inUse = true;
            if (offer.type == BoostTypeEnum::E_SuperCook) paused->DeskCtr->SwitchToSuperCookHalfway();
            if (offer.type == BoostTypeEnum::E_InstantCook) paused->DeskCtr->SwitchToInstantCookHalfway();
            if (offer.type == BoostTypeEnum::E_AddComboTime) paused->ComboMgr->SetNextComboAndTickTime(false);
        }
        ActivityUtils::OnBoostsTaken(*paused);
    }
    Close();
}

// ---- Leaving and restarting

// An event may warn first, such as of what would be lost. On the mountain and in the tournament, that warning replaces the usual question.
void PauseController::AskToLeave(bool quits) {
    std::shared_ptr<LevelCollection> paused = level.lock();
    if (!paused) return;
    std::function<void()> onLeft = [quits] {
        UIManager::Instance().CloseWindow("Common/Pause");
        if (quits) Engine::Current().Quit();
    };
    std::function<void()> ask = OwnedBy(*this, [paused, onLeft] { ExitController::Open(*paused, onLeft); });
    std::function<void()> stay, leave = ask;
    if (!paused->IsOrdinary() && !ActivityUtils::IsActivityAvailableInGameState(paused->ActivityType)) {
        stay = OwnedBy(*this, [this] { OnClickContinue(); });
        leave = OwnedBy(*this, [paused, onLeft, quits] {
            if (quits) onLeft();                     // the event may give back at the next start what this try has cost
            else ExitController::Leave(*paused, onLeft);
        });
    }
    if (!DiscontinueWarningController::Open(*paused, stay, leave, false)) ask();
}

// A restart loses everything collected in this try, and its boosts. The player is only asked if the week's winning streak is at stake.
void PauseController::OnClickReplay() {
    std::shared_ptr<LevelCollection> paused = level.lock();
    if (!paused || !EnterGamePreController::EnsureEnergy()) return;   // asked before this try is given up
    std::function<void()> replay = OwnedBy(*this, [this, paused] {
        CheckChainModel::Instance().NoCheck21 = true;
        ActivityUtils::OnLevelLost(*paused, true);
        GuildLeagueModel::Instance().SendInfo(*paused->LevelResult);
        paused->LevelResult->SendEvent(false);
        CloseWindowWithinUIMgr();
        GameGuideManager::Instance().Reset();        // its lesson will come in the next try
        GameEventDispatcher::Dispatch(GameRefreshEvent{.Retry = true});
        paused->MapRoot->Exit();
        EnterGamePreController::Play(paused, false, true);
    });
    if (!ActivityUtils::WarnBeforeGivingUp(*paused, {}, replay, false)) replay();
}
