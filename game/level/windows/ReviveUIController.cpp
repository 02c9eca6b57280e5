#include "game/level/windows/ReviveUIController.h"

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/ads/RewardAdConfigManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/core/OwnedBy.h"
#include "game/core/TimeUtils.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/TopUIController.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/GameCommonConst.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelBoosts.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/save/StorageCook.h"
#include "game/services/MonetizationEvents.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"
#include "platform/Adverts.h"

using namespace GameCommonConst;

WINDOW(ReviveUIController, "Common/ReviveUI")

ReviveUIController* ReviveUIController::Open(LevelCollection& level, std::optional<int> shownToday) {
    return UIManager::Instance().OpenWindow<ReviveUIController>(
        "Common/ReviveUI", UIWindowType::Fixed, [&](ReviveUIController& window) { window.Init(level, shownToday); });
}

void ReviveUIController::PrivateAwake() {
    view.UseButtonButton->OnClick([this] { ClickOnUse(); });
    view.FreeButtonButton->OnClick([this] { OnReviveAccept(false); });
    view.DiamondPurchaseButtonButton->OnClick([this] { ClickOnDiamondBuy(); });
    view.MoneyPurchaseButtonButton->OnClick([this] { ClickOnMoneyBuy(); });
    view.VideoButtonButton->OnClick([this] { ClickOnVideo(); });
    // Also closes when a purchase in the shop revives the level.
    auto closes = [this](const auto&) { UIWindow::Close(); };
    Keep(GameEventDispatcher::Listen<GameBuyChanceReviveEvent>(closes));
    Keep(GameEventDispatcher::Listen<GameBuyTimeCustomerReviveEvent>(closes));
    Keep(GameEventDispatcher::Listen<GameVideoTimeCustomerReviveEvent>(closes));
}

void ReviveUIController::Init(LevelCollection& lost, std::optional<int> shownToday) {
    level = &lost;
    shownBefore = shownToday;
    const LevelResult& result = *level->LevelResult;
    withChance = result.TriggeredFailedType != GameFailedTypeEnum::E_VerySatisfied && result.TriggeredEndType == GlobalLimitType::None;
    boost = withChance ? BoostTypeEnum::E_GetMoreChance : BoostTypeEnum::E_GetMoreCustomerAndTime;
    position = withChance ? RewardedVideoPositionEnum::E_GameBoost : RewardedVideoPositionEnum::E_GameBoost_Chance;
    view.ChanceGroupTransform->SetActive(withChance);
    view.TimeGroupTransform->SetActive(!withChance);
    view.AddTimeTransform->SetActive(level->CopyConfig->TimeOut > 0);
    view.AddCustomerTransform->SetActive(level->CopyConfig->LoopFlag == 0);      // otherwise there is no end of guests
    ShowAmounts();
    if (const BoostConfig* row = FindRow(*level->BoostConfigs, boost, &BoostConfig::BoostId)) view.TitleTextText->SetTerm(row->Name);
    if (TopUIController* bar = Owner().GetBelow<TopUIController>()) bar->SetData(Extra());

    const bool again = shownBefore.has_value();      // the player was warned, and came back
    int held = StoreUIModel::Instance().BoostCount(boost);
    view.CountGroupTransform->SetActive(held > 0);
    view.CountText->SetText(Text("UI_revive_held", held));
    if (held > 0) {
        ShowButton(*view.UseButtonTransform);
    } else {
        if (!again) shownBefore = CountShowing();
        ShowOffer(FindOffer(*shownBefore));
        if (!again && view.VideoButtonTransform->Active())
            ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoShow, AdLogicManager::NameOf(position));
    }
    IgnoreTapsBriefly();                             // a tap just now was meant for the kitchen

    if (!again) Sound::Instance().PlayEffect("sfx_ui_GameFail_Revive");
    StartGuide();
}

// ---- What is offered

int ReviveUIController::CountShowing() const {
    StorageCookRevive& today = PlayerSave().ReviveData;
    auto& last = withChance ? today.LastReviveWithChanceDate : today.LastReviveWithTimeDate;
    auto& count = withChance ? today.TodayReviveWithChanceCount : today.TodayReviveWithTimeCount;
    int before = GameDay::IsToday(last) ? count.Get() : 0;
    last = GameDay::Now();
    count = before + 1;
    return before;
}

std::vector<ReviveUIController::Offer> ReviveUIController::OffersTo(const UserClassConfig& buyer) const {
    const std::vector<int>& methods = withChance ? buyer.BuyChanceMethod : buyer.BuyTimeMethod;
    const std::vector<int>& values = withChance ? buyer.BuyChanceValue : buyer.BuyTimeValue;
    std::vector<Offer> offers;
    for (size_t i = 0; i < std::min(methods.size(), values.size()); ++i) offers.push_back({static_cast<UserBuyMethod>(methods[i]), values[i]});
    return offers;
}

// If a video is due, but none is ready or it brings too little to win the level, the next class of buyers decides the offer.
ReviveUIController::Offer ReviveUIController::FindOffer(int shownToday) const {
    RewardAdConfigManager& tables = RewardAdConfigManager::Instance();
    bool videoHelps = withChance || level->LevelResult->CanBeWonWith(C_AddCustomerCountOnceVideo);
    const UserClassConfig* buyer = tables.GetUserClassConfig(StoreUIModel::Instance().GetClientType());
    while (buyer) {
        if (std::vector<Offer> offers = OffersTo(*buyer); !offers.empty()) {
            Offer offer = offers[std::min(static_cast<size_t>(shownToday), offers.size() - 1)];
            if (offer.method != UserBuyMethod::Ad || (videoHelps && AdLogicManager::Instance().ShouldShowRV(position, true))) return offer;
        }
        const UserClassConfig* next = tables.GetNextUserClassConfigByid(buyer->ClassId);
        buyer = next == buyer ? nullptr : next;
    }
    return {UserBuyMethod::Diamond, DefaultPrice()};
}

// The first diamond price in the tables, else that of the boost itself.
int ReviveUIController::DefaultPrice() const {
    for (const UserClassConfig& buyer : RewardAdConfigManager::Instance().UserClassConfigs)
        for (Offer offer : OffersTo(buyer))
            if (offer.method == UserBuyMethod::Diamond) return offer.value;
    return GameHelper::GetBoostPriceInGame(*level, boost);
}

void ReviveUIController::ShowOffer(Offer offer) {
    switch (offer.method) {
        case UserBuyMethod::Ad:
            ShowButton(*view.VideoButtonTransform);
            return ShowAmounts(C_AddCustomerCountOnceVideo, C_AddGameTimeOnceVideo);
        case UserBuyMethod::Money:
        case UserBuyMethod::HalfMoney:
        case UserBuyMethod::BuyOneSendOne: {
            product = GameConfigManager::Instance().GetShopConfig(offer.value);
            if (!product) return ShowDiamonds(DefaultPrice());
            view.PriceText->SetText(StoreUIModel::Instance().GetPrice(product->Id));
            view.SaleTransform->SetActive(offer.method != UserBuyMethod::Money);
            view.SaleWordText->SetTerm(offer.method == UserBuyMethod::HalfMoney ? "UI_revive_half" : "UI_revive_twice");
            return ShowButton(*view.MoneyPurchaseButtonTransform);
        }
        default: return ShowDiamonds(offer.value);
    }
}

void ReviveUIController::ShowDiamonds(int diamonds) {
    price = diamonds;
    view.CostText->SetText(std::to_string(price));
    ShowButton(*view.DiamondPurchaseButtonTransform);
}

void ReviveUIController::ShowButton(const Node& button) {
    for (Node* each : button.Parent()->Children()) each->SetActive(each == &button);
}

void ReviveUIController::ShowAmounts() { ShowAmounts(LevelBoosts::GuestsPerChance(), LevelBoosts::SecondsPerChance(C_AddGameTimeOnce)); }

void ReviveUIController::ShowAmounts(int customers, int seconds) {
    view.CustomerText->SetText(fmt::format("+{}", customers));
    view.TimeText->SetText(fmt::format("+{}", seconds));
}

// ---- The player accepts

void ReviveUIController::OnReviveAccept(bool video) {
    if (withChance) GameEventDispatcher::Dispatch(GameBuyChanceReviveEvent{});
    else if (video) GameEventDispatcher::Dispatch(GameVideoTimeCustomerReviveEvent{});
    else GameEventDispatcher::Dispatch(GameBuyTimeCustomerReviveEvent{});
}

void ReviveUIController::ClickOnUse() {
    if (StoreUIModel::Instance().BoostCount(boost) < 1) return;
    GameEventDispatcher::Dispatch(UseBoostEvent{boost});
    OnReviveAccept(false);
}

void ReviveUIController::ClickOnDiamondBuy() {
    if (!DiamondModel::Instance().CostDiamond(price, {ItemChangeReason::BuyInLevelBoost, std::to_string(level->Number())})) {
        BIIAPExtra extra{.placement = MonetizationIAPEventPlacement::PlacementLevelFail, .data1 = std::to_string(level->LevelId)};
        return StoreUIModel::Instance().OpenStore(UIWindowType::PopupTip, StoreType::Giftbag, extra);
    }
    LevelInfo& counts = GameBIManager::Instance().LevelInfo;
    ++(withChance ? counts.boostRespawnDiamond : counts.boostMoreTimeDiamond);
    OnReviveAccept(false);
}

// The window closes when the goods have revived the level.
void ReviveUIController::ClickOnMoneyBuy() {
    StoreUIModel::Instance().Purchase(product->Id, Extra());
}

// If the player has given up that level since, the chance is kept for the next time.
static bool Revive(const Order& order, BoostTypeEnum boost) {
    LevelInfo& counts = GameBIManager::Instance().LevelInfo;
    bool chance = boost == BoostTypeEnum::E_GetMoreChance;
    ++(chance ? counts.boostRespawnDollar : counts.boostMoreTimeDollar);
    const UIWindow* offer = UIManager::Instance().GetUIWindow("Common/ReviveUI");
    if (!offer || offer->IsClosing())
        StoreUIModel::Instance().AddBoost(boost, 1, {ItemChangeReason::Iap, order.Extra.productId, order.Extra.transactionId});
    else if (chance)
        GameEventDispatcher::Dispatch(GameBuyChanceReviveEvent{});
    else
        GameEventDispatcher::Dispatch(GameBuyTimeCustomerReviveEvent{});
    return true;
}
GOODS(Revive) { return Revive(order, BoostTypeEnum::E_GetMoreChance); }
GOODS(LevelTime) { return Revive(order, BoostTypeEnum::E_GetMoreCustomerAndTime); }
GOODS(LevelTimeAndMore) {
    CommonUtils::AddReward(13, 1, {ItemChangeReason::Iap, "", order.Extra.transactionId}, true);
    return Revive(order, BoostTypeEnum::E_GetMoreCustomerAndTime);
}

// If there is no video, or it doesn't begin within two seconds, another offer takes its place.
void ReviveUIController::ClickOnVideo() {
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoTap, AdLogicManager::NameOf(position));
    ShowButton(*view.VideoLoadingButtonTransform);
    auto instead = [this] {
        ShowAmounts();
        ShowDiamonds(DefaultPrice());
        view.DiamondPurchaseButtonButton->IgnoreClicks();   // it appears where the player tapped for the video
    };
    auto ended = OwnedBy(*this, [this](AdvertEnd end) {
        if (end != AdvertEnd::NeverShown) OnVideoEnded(end == AdvertEnd::Watched);
    });
    if (AdLogicManager::Instance().ShowVideo(position, ended)) Tween::After(2, instead).On(*this);
    else instead();
}

void ReviveUIController::OnVideoEnded(bool watched) {
    if (!watched) return Close();
    AdLogicManager::ReportReward(position, {.data1 = withChance ? "ChanceRevive" : "TimeRevive"});
    LevelInfo& counts = GameBIManager::Instance().LevelInfo;
    ++(withChance ? counts.boostRespawnAd : counts.boostMoreCustomerAd);
    OnReviveAccept(true);
}

// ---- The player declines

// Asks again only if the week's winning streak is at stake.
void ReviveUIController::Close() {
    if (!IsOpen() || IsClosing()) return;
    LevelCollection& lost = *level;
    MapRootController& restaurant = *lost.MapRoot;
    std::function<void()> again = OwnedBy(restaurant, [&lost, seen = shownBefore.value_or(0)] { Open(lost, seen); });
    std::function<void()> lose = OwnedBy(restaurant, [&restaurant] { restaurant.OnGameFail(); });
    UIWindow::Close();
    if (ActivityUtils::WarnBeforeGivingUp(lost, again, lose, true)) return;
    ActivityUtils::ShowLosses(lost);
    lose();
}

// ---- The first time

void ReviveUIController::StartGuide() {
    WorldGuideData guide;
    guide.step = withChance ? GuideStepEnum::E_ReviveWithChance : GuideStepEnum::E_ReviveWithTime;
    guide.tutorialId = withChance ? 13003 : 13001;
    guide.target = Owner();
    guide.radiusScale = 1.5f;                        // to the corners
    guide.showArrow = false;
    guide.fullClick = true;
    guide.callback = OwnedBy(*this, [this] { OpenFreeBtn(); });
    if (WorldGuideManager::Instance().TryShowGuide(guide)) ShowAmounts();   // of the free chance: a video, which it replaces, brings less
}

void ReviveUIController::OpenFreeBtn() {
    ShowButton(*view.FreeButtonTransform);
    WorldGuideData guide;
    guide.step = withChance ? GuideStepEnum::E_ReviveChanceFree : GuideStepEnum::E_ReviveWithTimeFree;
    guide.tutorialId = withChance ? 13004 : 13002;
    guide.target = *view.FreeButtonTransform;
    guide.fullClick = true;
    guide.callback = OwnedBy(*this, [this] { OnReviveAccept(false); });
    WorldGuideManager::Instance().TryShowGuide(guide);
}

// ---- For analytics

BIIAPExtra ReviveUIController::Extra() const {
    return {.placement = MonetizationIAPEventPlacement::PlacementLevelFail,
            .data1 = std::to_string(level->LevelId),
            .data2 = std::to_string(level->Number())};
}
