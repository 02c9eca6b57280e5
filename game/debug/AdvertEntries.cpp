// Videos, adverts between two screens, and the buffs that videos give.
#include "game/ads/AdLogicManager.h"
#include "game/ads/AdLogicModel.h"
#include "game/ads/PromotionManager.h"
#include "game/ads/RemoveAdsModel.h"
#include "game/ads/RemoveAdsNoticeController.h"
#include "game/ads/VIPModel.h"
#include "game/core/TimeUtils.h"
#include "game/debug/DebugMenu.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/meta/bonus/WatchVideoTaskModel.h"
#include "game/save/StorageCook.h"
#include "game/spare/RewardVideoController.h"

using DebugMenu::Tell;

// Clears all limits, as if the next day had begun.
static void ForgetAll() {
    StorageCook& save = PlayerSave();
    save.AdResetTime = Utils::GetTomorrowTimestamp();
    save.AdVideoWatchCount.Clear();
    save.AdVideoWatchTime.Clear();
    save.AdSettingWatchCount = 0;
    AdLogicManager::Instance().ResetAdCD();
}
static void ForgetOffer() {
    StorageCook& save = PlayerSave();
    save.LastRemoveAdPopUpShowAdTime = save.LastOpenRemoveAdsWindowTime = 0;
    save.RemoveAdPopUpShowAdCount = save.TodayOpenRemoveAdsWindowCount = 0;
}

static const DebugArea adverts("Adverts", {
    {"Reset all limits", ForgetAll},
    {"Reset the count of videos", [] { AdLogicModel::Instance().Debug_ResetWatchCount(); }},
    {"Show the limits of videos", [] {
         auto cap = [](RewardedVideoPositionEnum place) { return AdLogicModel::Instance().GetRewardedVideoWatchCap(place); };
         using enum RewardedVideoPositionEnum;
         Tell(fmt::format("From the icon {}, in the store {}", cap(E_AdDialog), cap(E_CloseStore)));
     }},
    {"Restart the ladder of videos", [] { WatchVideoTaskModel::Instance().ResetTask(); }},
    {"End the wait on that ladder", [] { WatchVideoTaskModel::Instance().ClearWatchVideoCD(); }},
    {"Finish that ladder", [] { WatchVideoTaskModel::Instance().DebugFullTask(); }},
    {"Offer a present for an invitation", [] { DebugMenu::Close(); RewardVideoController::Open(true, RewardedVideoPositionEnum::E_AskForEnergy); }},
    {"The next level's buffs", "101_104", [](const std::string& ids, const std::string&) { AdvertisingBuffManager::Instance().Debug_buffIDs(ids); }},
    {"Forget the buffs", [] { AdvertisingBuffManager::Instance().Debug_Clear(); }},
    {"Count one more advert", [] { RemoveAdsModel::Instance().AddPopUpShowAdCount(); RemoveAdsModel::Instance().TryPopBuyRemoveAdsUi(); }},
    {"Offer to remove adverts", [] { DebugMenu::Close(); RemoveAdsNoticeController::Open(); }},
    {"Forget that offer", ForgetOffer},
    {"VIP", "days, or nothing", [](const std::string& days, const std::string&) { VIPModel::Instance().DEBUG_VIP(days); }},
    {"Advertise another game", [] {
         DebugMenu::Close();
         if (!PromotionManager::Instance().TryPopPromotion(true)) PromotionManager::Instance().RequestPromotionConfig();
     }},
});
