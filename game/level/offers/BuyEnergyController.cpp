#include "game/level/offers/BuyEnergyController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/ads/PromotionManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/core/TimeUtils.h"
#include "game/economy/Arriving.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/TopUIController.h"
#include "game/level/offers/PassLevelGiftBagUIController.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/net/AccountManager.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/social/friends/ConnectUIController.h"
#include "game/social/friends/FBModel.h"
#include "game/social/friends/InviteBackgroundController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"
#include "platform/LocalNotifications.h"

static constexpr auto position = RewardedVideoPositionEnum::E_AskForEnergy;

WINDOW(BuyEnergyController, BuyEnergyController::Path)

static const TopUIController::Plus plus(RewardType::Energy, [](const BIIAPExtra&) { BuyEnergyController::Open(); });

BuyEnergyController* BuyEnergyController::Open() {
    return UIManager::Instance().OpenWindow<BuyEnergyController>(Path, UIWindowType::PopupTip);
}

// Without a linked account the player has no friends here either.
static void GoToFriends(InviteTab tab) {
    if (AccountManager::Instance().HasBindFacebook()) InviteBackgroundController::Open(tab);
    else ConnectUIController::Prompt();
}

// While energy is endless, a refill would cost gems, and nobody would see it.
static bool CanUseEnergy() { return !EnergyModel::Instance().IsEnergyFull() && !EnergyModel::Instance().IsEnergyUnlimited(); }

void BuyEnergyController::PrivateAwake() {
    view.BuyButtonButton->OnClick([this] { OnBuyClick(); });
    view.VideoButtonButton->OnClick([this] { OnVideoClick(); });
    view.AskButtonButton->OnClick([] { GoToFriends(InviteTab::Ask); });
    view.GiveButtonButton->OnClick([] { GoToFriends(InviteTab::Send); });
    view.AskButtonTransform->SetActive(FBModel::IsAvailable());
    view.PriceText->SetText(std::to_string(GameConfigManager::Instance().GlobalConfig.EnergyGemPrice));
    Keep(EventDispatcher::Listen<EnergyChangedEvent>([this](const EnergyChangedEvent&) { RefreshButton(); }));
    Tween::Every(1, [this] {
        bool video = CanUseEnergy() && AdLogicManager::Instance().ShouldShowRV(position);   // videos become available again after a while
        view.VideoButtonTransform->Active() == video ? ShowTime() : RefreshButton();
    }).On(*this);
    AdLogicManager::Instance().ShouldShowRV(position, true);   // tells analytics why no video can be offered
    RefreshButton();
    if (view.VideoButtonTransform->Active()) ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoShow, "E_AskForEnergy");
}

void BuyEnergyController::LateStep() { view.NumberText->SetText(ShownEnergy()); }

void BuyEnergyController::RefreshButton() {
    if (IsClosing()) return;                         // the buttons fade with the window
    bool needed = CanUseEnergy();
    view.BuyButtonTransform->SetActive(needed);
    bool video = needed && AdLogicManager::Instance().ShouldShowRV(position);
    // The buy button moves when the video button comes or goes.
    if (view.VideoButtonTransform->Active() != video) view.BuyButtonButton->IgnoreClicks();
    view.VideoButtonTransform->SetActive(video);
    view.GiveButtonTransform->SetActive(FBModel::IsAvailable() && !view.VideoButtonTransform->Active());
    view.NoteText->SetTerm(needed ? "UI_energy_comes_back" : "UI_energy_full_and_no_need_buy_text");
    ShowTime();
}

void BuyEnergyController::ShowTime() {
    auto left = static_cast<float>(EnergyModel::Instance().LeftAutoAddEnergyTime()) / 1000;
    bool full = !CanUseEnergy();
    view.TimeLeftText->SetText(full ? "" : Utils::GetTimeString("%mm:%ss", static_cast<int64_t>(left)));
    view.FillImage->SetFill(full ? 1 : 1 - Ratio(left, static_cast<float>(GameConfigManager::Instance().GlobalConfig.EnergyRefillTime)));
}

void BuyEnergyController::OnBuyClick() {
    if (EnergyModel::Instance().BuyEnergyWithDiamond()) return Close();
    StoreUIModel::Instance().OpenStore(UIWindowType::PopupTip, StoreType::Purchase,
                                       {.placement = MonetizationIAPEventPlacement::PlacementBuyEnergy,
                                        .data1 = std::to_string(CommonUtils::GetRecommendedNextLevel())});
}

// The player gets the energy even if the window has closed since.
void BuyEnergyController::OnVideoClick() {
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoTap, "E_AskForEnergy");
    AdLogicManager::Instance().TryShowRewardedVideo(position, [window = Ref<BuyEnergyController>(this)](bool watched) {
        if (watched) {
            EnergyModel::Instance().AddEnergy(1, {ItemChangeReason::AdsEnergy});
            AdLogicManager::ReportReward(position, {.rewardAmount = 1, .data2 = "301"});
        }
        AdLogicManager::Instance().ShouldShowRV(position, true);   // tells analytics why there is no other one
        if (!window) return;
        bool triesAgain = GameStaticMemberManager::Instance().IsRetryUINow || ClientMgr::Instance().IsInGame();
        if (triesAgain) window->UIWindow::Close();           // back to the next try, without the offers for players who leave
        else window->RefreshButton();
    });
}

void BuyEnergyController::Close() {
    if (IsClosing()) return;
    UIWindow::Close();
    if (!EnergyModel::Instance().IsEnergyEmpty()) return;
    LocalNotifications::Instance().Ask(Text("UI_Away_NotifyText"));   // the player now has to wait for energy
    PassLevelGiftBagUIController::Open();
    if (!UIManager::Instance().GetUIWindow("Common/StartUI")) PromotionManager::Instance().TryPopPromotion(false);
}
