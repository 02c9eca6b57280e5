#include "game/ads/RemoveAdsModel.h"

#include "game/ads/RemoveAdsNoticeController.h"
#include "game/config/Text.h"
#include "game/core/GameDay.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/world/ClientMgr.h"

GOODS(RemoveAds) {
    PlayerSave().NoAdsBought = true;
    RemoveAdsNoticeController::CloseIfOpen();
    Orders::Instance().Notify("UI_removeads_popup_purchased");
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRemoveAdsBuysuc, std::to_string(ClientMgr::Instance().MaxLevel()));
    return true;
}

bool RemoveAdsModel::GetNoADSState() const {
    return PlayerSave().NoAdsBought || StorageManager::Instance().GetStorage<StorageCommon>().RevenueUSDCents >= NoADSMoney;
}

std::string RemoveAdsModel::GetPrice() const {
    std::string price = StoreUIModel::Instance().GetPrice(ShopItem);
    return price.empty() ? Utils::FormatMoney(1.99f) : price;   // for tables that lack it
}

void RemoveAdsModel::AddPopUpShowAdCount() {
    StorageCook& save = PlayerSave();
    if (!GameDay::IsToday(save.LastRemoveAdPopUpShowAdTime)) {
        save.LastRemoveAdPopUpShowAdTime = GameDay::Now();
        save.RemoveAdPopUpShowAdCount = 0;
    }
    ++save.RemoveAdPopUpShowAdCount;
}

int RemoveAdsModel::GetTodayOpenWindowCount() {
    if (!GameDay::IsToday(PlayerSave().LastOpenRemoveAdsWindowTime)) PlayerSave().TodayOpenRemoveAdsWindowCount = 0;
    return PlayerSave().TodayOpenRemoveAdsWindowCount;
}
