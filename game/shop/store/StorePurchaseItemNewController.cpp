#include "game/shop/store/StorePurchaseItemNewController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/ItemTables.h"
#include "game/config/LocalizationManager.h"
#include "game/core/TextUtils.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUINewController.h"
#include "game/ui/EventDispatcher.h"

void StorePurchaseItemNewController::Create(Node& parent, const ShopConfig& pack) {
    StorePurchaseItemNewView made;
    if (!made.Make(&parent)) return;
    auto& cell = made.transform->Add<StorePurchaseItemNewController>();
    cell.view = made;
    cell.pack = &pack;
    made.BuyButtonButton->OnClick([&cell] { StoreUINewController::Buy(*cell.pack); });
    cell.Keep(EventDispatcher::Listen<RefreshPurchaseStoreEvent>([&cell](const RefreshPurchaseStoreEvent&) { cell.Refresh(); }));
    cell.Refresh();
}

void StorePurchaseItemNewController::Refresh() {
    view.IconImage->SetSprite("StoreAtlas/StoreAtlas:" + pack->Image);
    view.GemsText->SetText(Utils::FormatNumber(pack->Amount));
    view.PriceText->SetText(StoreUIModel::Instance().GetPrice(pack->Id));
    std::string more = fmt::format("{:.0f} %", pack->Discount * 100);
    view.MoreText->SetText(pack->Discount > 0 ? LocalizationManager::Instance().GetLocalizedStringWithFormats("UI_store_buygems_more_desc_text", more) : "");
    StoreUINewController::ShowTag(*view.TagImage, *view.TagWordText, *pack);
}
