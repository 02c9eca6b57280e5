// Asks players to follow the game's page, and to rate the game: each at most once a day, and only after a won level.
#include "engine/core/Device.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/core/ConfigurationController.h"
#include "game/core/GameDay.h"
#include "game/economy/RewardNWInfinityEnergyController.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/ZIRA.h"
#include "game/social/friends/FBModel.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/CareerUtils.h"
#include "platform/OtherApps.h"
#include "views/FBLikeView.h"
#include "views/RateUsView.h"

namespace {

class FBLikeController : public WindowOf<FBLikeView> {
    void PrivateAwake() override {
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventLikeUsPop, "", "", "", "", true);
        auto later = [] {
            ZIRA::Instance().SendGameEvent(GameEventType::GameEventLikeUsLater);
            AdLogicManager::Instance().TryShowInterstitial(InterstitialEnumeration::E_PopupClose);
        };
        view.CloseButtonButton->OnClick(later);
        view.LaterButtonButton->OnClick([this, later] {
            Close();
            later();
        });
        view.FirstButtonButton->OnClick([this] { Like(); });
    }
    void Like() {
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventLikeUsLike);
        AdLogicManager::Instance().specialOrder = true;
        OtherApps::Instance().OpenFacebookPage(LocalizationManager::LocalizedPage(ConfigurationController::Instance().SocialPageURL), "");
        constexpr float look = 2;                            // seconds for the player to see the page
        WaitingManager::Instance().OpenWindow(look, 0, *this);
        Tween::After(look, [this] { GiveReward(); }).RealTime().On(*this);
    }
    // The present is booked before this window closes, so nothing that opens then can take it away.
    void GiveReward() {
        PlayerSave().LikeUsData.IsLiked = true;
        RewardNWInfinityEnergyController::Open({ItemChangeReason::LikeUs});
        Close();
    }
};
WINDOW(FBLikeController, "Common/FBLike")

CHECK_STEP(CheckFacebookLike) {
    if (!FBModel::Instance().ShouldPopUpFBLikeUs() || !UIManager::Instance().OpenWindow("Common/FBLike", UIWindowType::PopupTip)) return false;
    PlayerSave().LikeUsData.Dt = GameDay::Now();
    return true;
}

class RateUsController : public WindowOf<RateUsView> {
    void PrivateAwake() override {
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventRateUsPop, std::to_string(PlayerSave().LastLevel), "", "", "", true);
        view.FirstButtonButton->OnClick([this] {
            PlayerSave().RateUsData.Finished = true;
            AdLogicManager::Instance().specialOrder = true;
            Device::Instance().OpenPage(LocalizationManager::LocalizedPage(ConfigurationController::Instance().StorePageURL));
            ZIRA::Instance().SendGameEvent(GameEventType::GameEventRateUs5);
            Close();
        });
        view.LaterButtonButton->OnClick([this] {
            PlayerSave().RateUsData.Finished = true;
            ZIRA::Instance().SendGameEvent(GameEventType::GameEventContactUs, "rate_us");
            UIManager::Instance().OpenWindow("Common/ContactUs", UIWindowType::PopupTip);
            Close();
        });
        view.CloseButtonButton->OnClick([] {
            ZIRA::Instance().SendGameEvent(GameEventType::GameEventRateUsClose);
            AdLogicManager::Instance().TryShowInterstitial(InterstitialEnumeration::E_PopupClose);
        });
    }
    void OnCloseWindow(bool) override {
        if (first) ZIRA::Instance().SendGameEvent(GameEventType::GameEventFteCloseRateUs);
    }

public:
    bool first = false;                                      // the player was never asked before
};
WINDOW(RateUsController, "Common/RateUs")

bool ShouldPopUpRateUs() {
    const StorageCookRateUs& asked = PlayerSave().RateUsData;
    return !ConfigurationController::Instance().StorePageURL.empty() && FBModel::HasJustWon() && !asked.Finished &&
           !GameDay::IsToday(asked.LastPopUpTime) &&
           CommonUtils::IsOpenAfter(GameConfigManager::Instance().GlobalConfig.RateUsUnlockLevel);
}

CHECK_STEP(CheckRateLikeBind) {
    if (!ShouldPopUpRateUs()) return false;
    bool first = PlayerSave().RateUsData.LastPopUpTime == 0;
    if (first) ZIRA::Instance().SendGameEvent(GameEventType::GameEventFtePopRateUs);
    auto* window = UIManager::Instance().OpenWindow<RateUsController>("Common/RateUs", UIWindowType::PopupTip);
    if (!window) return false;
    window->first = first;
    PlayerSave().RateUsData.LastPopUpTime = GameDay::Now();
    return true;
}

}  // namespace
