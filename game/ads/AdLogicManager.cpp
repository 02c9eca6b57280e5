#include "game/ads/AdLogicManager.h"

#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "game/ads/AdLogicModel.h"
#include "game/ads/RemoveAdsModel.h"
#include "game/ads/RewardAdConfigManager.h"
#include "game/core/DelayActionManager.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/net/BIManager.h"
#include "game/net/SDKEvents.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/world/CareerUtils.h"
#include "platform/Adverts.h"
#include "platform/SocialAccess.h"

using Type = MonetizationAdEventType;
using Reason = MonetizationAdEventReason;

static int PlacementOf(InterstitialEnumeration position) { return 20 + static_cast<int>(position); }

std::string AdLogicManager::NameOf(RewardedVideoPositionEnum position) {
    static constexpr const char* names[] = {"E_MainScene", "E_AdDialog", "E_Energy", "E_GameBoost", "E_RefreshDailyTask", "E_GameWin",
                                            "E_AskForEnergy", "E_DailyBonus", "E_UpgradeCook", "E_CloseStore", "E_NoDieChallengeEnergy",
                                            "E_Decorate", levelStartOrRetry, "E_GameBoost_Chance"};
    return names[static_cast<size_t>(position)];
}
static std::string NameOf(InterstitialEnumeration position) {
    static constexpr const char* names[] = {"E_EnterGame", "E_Background", "E_ReturnChooseScene", "E_DailyTaskReward", "E_PopupClose"};
    return names[static_cast<size_t>(position)];
}

void AdLogicManager::Report(Type type, int placement, Reason reason, int delay) {
    MonetizationAdEvent event{.monetizationEventType = type, .reason = reason, .placement = placement};
    DelayActionManager::Instance().DebounceInMainThread(fmt::format("advert {}", ++reports), delay,
                                                        [event] { ZIRA::Instance().SendEvent(event); });
}

// ---- Reports about each advert

static BIManager::Advert Describe(AdvertKind kind, const std::string& place = {}) {
    AdvertSource source = Adverts::Instance().Source(kind);
    return {kind == AdvertKind::Video ? "RewardVideo" : "Interstitial", source.network, place, source.ecpm};
}

void AdLogicManager::Created() {
    Tween::Every(1, [this] { ReportLoaded(); }).On(*this);
    Keep(Adverts::Instance().Credited.Add([](const std::string& network, int count) {
        if (count > 0) EventManager::Instance().Raise(AdsOnCurrencySpend(network, count));
    }));
}

void AdLogicManager::ReportLoaded() {
    for (AdvertKind kind : {AdvertKind::Video, AdvertKind::BetweenScreens}) {
        bool& reported = loaded[static_cast<size_t>(kind)];
        if (!reported && (reported = Adverts::Instance().Ready(kind)))
            BIManager::Instance().SendAdEvent(BIManager::AdEventType::Fill, Describe(kind));
    }
}

void AdLogicManager::Show(AdvertKind kind, const std::string& place, std::function<void(AdvertEnd)> ended) {
    BIManager::Advert advert = Describe(kind, place);
    BIManager::Instance().SendAdEvent(BIManager::AdEventType::PlayStart, advert);
    SocialAccess::Instance().TrackEvent("AdImpression", kind == AdvertKind::Video ? "Rewarded" : "Interstitial");
    loaded[static_cast<size_t>(kind)] = false;
    Adverts::Instance().Show(kind, place, [advert, ended = std::move(ended)](AdvertEnd end) {
        if (end != AdvertEnd::NeverShown) BIManager::Instance().SendAdEvent(BIManager::AdEventType::PlayFinish, advert);
        ended(end);
    });
}

// ---- Videos

// Tells the player that there is no video, so that tapping the button has some effect.
static void ShowNoVideoTip(bool today = false) { CommonUtils::ShowCommonTip(today ? "UI_ads_tomorrow" : "UI_Upgrade_AdsNotReady"); }

bool AdLogicManager::IsRewardVideoReady() const { return Adverts::Instance().Ready(AdvertKind::Video); }

bool AdLogicManager::ShouldShowRV(RewardedVideoPositionEnum position, bool report) {
    AdLogicModel& rules = AdLogicModel::Instance();
    const AdConfig* config = rules.AdConfig();
    auto refuse = [&](Reason reason, int delay) {
        if (report)
            Report(Type::MonetizationEventRewardVideoNotDisplay, RewardedVideoPositionToMonetizationAdEventPlacement(position),
                   reason, delay);
        return false;
    };
    if (!CommonUtils::IsOpenAfter(config ? config->ADRewardLevel : 9999)) return refuse(Reason::MonetizationEventReasonAdNewuserlevel, 5100);
    if (isRewardedVideoBanned) return false;
    if (rules.IsRewardedVideoInCD(position)) return refuse(Reason::MonetizationEventReasonAdSeperateCooldown, 0);
    if (rules.IsRewardedVideoMeetCap(position)) return refuse(Reason::MonetizationEventReasonAdOverdisplay, 5100);
    if (position == RewardedVideoPositionEnum::E_CloseStore && !StoreUIModel::Instance().OftenLeavesWithoutBuying())
        return refuse(Reason::MonetizationEventReasonAdSeperateCooldown, 0);
    if (!IsRewardVideoReady()) return refuse(Reason::MonetizationEventReasonAdNofill, 500);
    return true;
}

bool AdLogicManager::TryShowRewardedVideo(RewardedVideoPositionEnum position, std::function<void(bool)> done) {
    return ShowVideo(position, [done = std::move(done)](AdvertEnd end) {
        if (done) done(end == AdvertEnd::Watched);
    });
}

bool AdLogicManager::ShowVideo(RewardedVideoPositionEnum position, std::function<void(AdvertEnd)> ended) {
    if (!ShouldShowRV(position)) {
        ShowNoVideoTip(AdLogicModel::Instance().IsRewardedVideoMeetCap(position));
        return false;
    }
    Report(Type::MonetizationEventRewardVideoDisplay, RewardedVideoPositionToMonetizationAdEventPlacement(position));
    // A video that never appeared does not count.
    return Play(NameOf(position), [position, ended = std::move(ended)](AdvertEnd end) {
        if (end != AdvertEnd::NeverShown) AdLogicModel::Instance().AddRewardedVideoWatchCount(position);
        ended(end);
    });
}

bool AdLogicManager::PlayVideo(const std::string& place, std::function<void(bool)> done) {
    return Play(place, [done = std::move(done)](AdvertEnd end) { done(end == AdvertEnd::Watched); });
}

bool AdLogicManager::Play(const std::string& place, std::function<void(AdvertEnd)> ended) {
    if (!IsRewardVideoReady()) {
        ShowNoVideoTip();
        return false;
    }
    Show(AdvertKind::Video, place, [ended = std::move(ended)](AdvertEnd end) {
        if (end == AdvertEnd::NeverShown) ShowNoVideoTip();
        ended(end);
    });
    return true;
}

void AdLogicManager::ReportReward(RewardedVideoPositionEnum position, MonetizationAdEvent reward) {
    reward.monetizationEventType = Type::MonetizationEventRewardVideoDidReward;
    reward.placement = RewardedVideoPositionToMonetizationAdEventPlacement(position);
    ZIRA::Instance().SendEvent(reward);
}

// ---- Between two screens

int64_t AdLogicManager::SinceLast() const {
    int64_t since = CommonUtils::GetTimeStamp() - lastInterstitialTime;
    return lastInterstitialTime == 0 || since < 0 ? INT64_MAX : since;
}

// The server's new rules change it with the next start.
int64_t AdLogicManager::Interval() {
    const AdConfig* config = AdLogicModel::Instance().AdConfig();
    if (interval < 0 && config) interval = config->ADMinInterval * int64_t{1000};
    return interval < 0 ? 360'000 : interval;
}

int AdLogicManager::GetInterstitialCDCountDown() {
    return static_cast<int>(std::max<int64_t>(0, Interval() - std::min(SinceLast(), Interval())) / 1000);
}

bool AdLogicManager::ShouldShowInterstitial(InterstitialEnumeration position, bool report) {
    const AdConfig* config = AdLogicModel::Instance().AdConfig();
    auto refuse = [this, position, report](Reason reason, int delay = 0) {
        if (report) Report(Type::MonetizationEventInterstitialAdNotDisplay, PlacementOf(position), reason, delay);
        return false;
    };
    if (std::exchange(specialOrder, false)) return refuse(Reason::MonetizationEventReasonAdMysteryPower, 1000);
    if (RemoveAdsModel::Instance().GetNoADSState()) return refuse(Reason::MonetizationEventReasonAdPaid);
    if (!config || !CommonUtils::IsOpenAfter(config->ADSettingLevel)) return refuse(Reason::MonetizationEventReasonAdNewuserlevel);
    if (isInterstitialBanned) return false;
    if (position == InterstitialEnumeration::E_Background) {
        if (CommonUtils::GetTimeStamp() - backgroundStartTime < 30'000) return refuse(Reason::MonetizationEventReasonAdCommonCooldown);
    } else if (SinceLast() < Interval()) {
        return refuse(Reason::MonetizationEventReasonAdSeperateCooldown);
    }
    if (!Adverts::Instance().Ready(AdvertKind::BetweenScreens)) return refuse(Reason::MonetizationEventReasonAdNofill);
    return true;
}

bool AdLogicManager::TryShowInterstitial(InterstitialEnumeration position) {
    if (!ShouldShowInterstitial(position)) return false;
    Report(Type::MonetizationEventInterstitialAdDisplay, PlacementOf(position));
    Show(AdvertKind::BetweenScreens, ::NameOf(position), [this](AdvertEnd end) {
        if (end == AdvertEnd::NeverShown) return;
        lastInterstitialTime = CommonUtils::GetTimeStamp();
        RemoveAdsModel::Instance().AddPopUpShowAdCount();
        RemoveAdsModel::Instance().TryPopBuyRemoveAdsUi();
    });
    return true;
}

// A player who returns from an advert, a purchase, a sign-in or a share sheet does not get the next advert at once.
void AdLogicManager::RecordBackgroundTime() {
    backgroundStartTime = CommonUtils::GetTimeStamp();
    if (Engine::Current().Covered()) specialOrder = true;
}

void AdLogicManager::ResetAdCD() {
    specialOrder = false;
    lastInterstitialTime = 0;
}
