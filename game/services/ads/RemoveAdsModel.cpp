#include "game/services/ads/RemoveAdsModel.h"

#include "game/config/GameConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "game/services/ads/RemoveAdsNoticeController.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/NoticeController.h"
#include "game/world/ClientMgr.h"

GOODS(RemoveAds) {
    PlayerSave().NoAdsBought = true;
    RemoveAdsNoticeController::CloseOpen();
    NoticeController::Open(RemoveAdsModel::Instance(), {.DescString = LocalizationManager::Instance().GetLocalizedString("&key.UI_removeads_popup_purchased")});
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRemoveAdsBuysuc, std::to_string(ClientMgr::Instance().MaxLevel()));
    return true;
}

bool RemoveAdsModel::GetNoADSState() const {
    return PlayerSave().NoAdsBought || StorageManager::Instance().GetStorage<StorageCommon>().RevenueUSDCents >= NoADSMoney;
}

std::string RemoveAdsModel::GetPrice() const {
    std::string price = StoreUIModel::Instance().GetPrice(ShopItem);
    const ShopConfig* item = GameConfigManager::Instance().GetShopConfig(ShopItem);
    return !price.empty() ? price : Utils::FormatMoney(item ? item->Price : 1.99f);
}

static bool IsToday(int64_t milliseconds) { return Utils::IsSameDay(milliseconds / 1000, Utils::TotalSeconds()); }

void RemoveAdsModel::AddPopUpShowAdCount() {
    StorageCook& save = PlayerSave();
    if (!IsToday(save.LastRemoveAdPopUpShowAdTime)) {
        save.LastRemoveAdPopUpShowAdTime = CommonUtils::GetTimeStamp();
        save.RemoveAdPopUpShowAdCount = 0;
    }
    save.RemoveAdPopUpShowAdCount = save.RemoveAdPopUpShowAdCount + 1;
}

int RemoveAdsModel::GetTodayOpenWindowCount() {
    if (!IsToday(PlayerSave().LastOpenRemoveAdsWindowTime)) PlayerSave().TodayOpenRemoveAdsWindowCount = 0;
    return PlayerSave().TodayOpenRemoveAdsWindowCount;
}
