// Steps of the check chain that belong to the lobby itself: see game/guide/checkchain/CheckStep.h.
#include "game/ads/AdLogicManager.h"
#include "game/ads/PromotionManager.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/lobby/CheckChain.h"
#include "game/lobby/MainUIController.h"
#include "game/shop/SaleModel.h"
#include "game/world/ClientMgr.h"

// Loading screens do this, too, but a player who stays in one restaurant sees none for hours.
CHECK_STEP(TheFirstCheck) {
    SaleModel::RequestSeasons();
    return false;
}

CHECK_STEP(CheckEndWorldCallBack) {
    std::function<void()> callback = std::exchange(ClientMgr::Instance().EndWorldCallBack, {});
    if (callback) callback();
    return static_cast<bool>(callback);
}

// ---- Adverts when the player returns

static constexpr auto comingHome = InterstitialEnumeration::E_ReturnChooseScene;

CHECK_STEP(CheckLevelFailedAd) {                     // from a lost level, or from the upgrades
    AdLogicManager& adverts = AdLogicManager::Instance();
    ClientMgr& client = ClientMgr::Instance();
    bool lost = adverts.ReturnChooseSceneState && client.IsFinishLevelJustNow.Take();
    if (lost) adverts.ReturnChooseSceneState = false;
    if (lost || client.IsBackFromUpgrade.Take()) adverts.TryShowInterstitial(comingHome);
    return false;
}

CHECK_STEP(CheckShowAds) {                           // from a won level, unless they have just watched a video for its coins
    if (auto* lobby = MainUIController::Instance()) lobby->RefreshRewardVideoBtn();
    AdLogicManager& adverts = AdLogicManager::Instance();
    bool due = adverts.ShouldShowInterstitial(comingHome, false);
    bool won = ClientMgr::Instance().IsLastLevelSuccess.Take(), doubled = ClientMgr::Instance().IsDoubleCoin.Take();
    if (won && !doubled && due) adverts.TryShowInterstitial(comingHome);
    return false;
}

CHECK_STEP(CheckPromotion) {
    const CheckChain* lobby = CheckChain::Instance();
    if (lobby && lobby->OpenAnimationMapId != -1) return false;   // a new restaurant is just being revealed
    bool shown = PromotionManager::Instance().TryPopPromotion(false);
    if (!shown) PromotionManager::Instance().RequestPromotionConfig();
    return shown;
}
