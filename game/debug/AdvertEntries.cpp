// Videos, adverts between two screens, and the buffs that videos give.
#include "game/core/TimeUtils.h"
#include "game/debug/DebugMenu.h"
#include "game/meta/bonus/WatchVideoTaskModel.h"
#include "game/save/StorageCook.h"
#include "game/services/ads/AdLogicManager.h"
#include "game/services/ads/AdLogicModel.h"
#include "game/services/ads/AdvertisingBuffManager.h"
#include "game/services/ads/PromotionManager.h"
#include "game/services/ads/RemoveAdsModel.h"
#include "game/services/ads/RemoveAdsNoticeController.h"
#include "game/services/ads/RewardVideoController.h"
#include "game/services/ads/VIPModel.h"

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
    {"Forget all that he has seen", ForgetAll},
    {"Forget the videos", [] { AdLogicModel::Instance().Debug_ResetWatchCount(); }},
    {"How many videos a day", [] {
         auto cap = [](RewardedVideoPositionEnum place) { return AdLogicModel::Instance().GetRewardedVideoWatchCap(place); };
         using enum RewardedVideoPositionEnum;
         Tell(fmt::format("From the icon {}, in the store {}", cap(E_AdDialog), cap(E_CloseStore)));
     }},
    {"The ladder of videos anew", [] { WatchVideoTaskModel::Instance().ResetTask(); }},
    {"No waiting on the ladder", [] { WatchVideoTaskModel::Instance().ClearWatchVideoCD(); }},
    {"All videos of the ladder", [] { WatchVideoTaskModel::Instance().DebugFullTask(); }},
    {"A video for friends", [] { DebugMenu::Close(); RewardVideoController::Open(true, RewardedVideoPositionEnum::E_AskForEnergy); }},
    {"The next level's buffs", "101_104", [](const std::string& ids, const std::string&) { AdvertisingBuffManager::Instance().Debug_buffIDs(ids); }},
    {"Forget the buffs", [] { AdvertisingBuffManager::Instance().Debug_Clear(); }},
    {"One more advert was shown", [] { RemoveAdsModel::Instance().AddPopUpShowAdCount(); RemoveAdsModel::Instance().TryPopBuyRemoveAdsUi(); }},
    {"Offer to remove adverts", [] { DebugMenu::Close(); RemoveAdsNoticeController::Open(); }},
    {"Forget that offer", ForgetOffer},
    {"VIP", "days, or nothing", [](const std::string& days, const std::string&) { VIPModel::Instance().DEBUG_VIP(days); }},
    {"Another game", [] {
         DebugMenu::Close();
         if (!PromotionManager::Instance().TryPopPromotion(true)) PromotionManager::Instance().RequestPromotionConfig();
     }},
});
