#include "game/ads/RemoveAdsNoticeController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/RemoveAdsModel.h"
#include "game/config/Text.h"
#include "game/net/APIManager.h"
#include "game/services/ZIRA.h"
#include "game/shop/store/Orders.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

WINDOW(RemoveAdsNoticeController, RemoveAdsNoticeController::Path)

RemoveAdsNoticeController* RemoveAdsNoticeController::Open() {
    return UIManager::Instance().OpenWindow<RemoveAdsNoticeController>(Path, UIWindowType::PopupTip);
}

void RemoveAdsNoticeController::CloseIfOpen() {
    if (auto* open = UIManager::Instance().GetUIWindow<RemoveAdsNoticeController>(Path)) open->Close();
}

void RemoveAdsNoticeController::PrivateAwake() {
    view.PriceText->SetText(RemoveAdsModel::Instance().GetPrice());
    view.BuyButtonButton->OnClick([this] { Buy(); });
}

void RemoveAdsNoticeController::Buy() {
    std::string level = std::to_string(ClientMgr::Instance().MaxLevel());
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRemoveAdsClickbuy, level);
    if (!APIManager::Instance().HasNetwork()) {
        NoticeController::Open(*this, {.DescString = Text("&key.UI_store_common_offlineerr_text"), .HasCloseButton = false});
        return;
    }
    Orders::Instance().Buy({.ShopItemId = RemoveAdsModel::ShopItem,
                            .Extra = {.placement = MonetizationIAPEventPlacement::PlacementRemoveAds, .data1 = level}});
}
