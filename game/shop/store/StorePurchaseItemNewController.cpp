#include "game/shop/store/StorePurchaseItemNewController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/shop/store/StoreSaleBuyGetSpinSpinController.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/shop/store/StoreUINewController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/TipBubble.h"

void StorePurchaseItemNewController::Create(Node& parent, const ShopConfig& pack) {
    StorePurchaseItemNewView made;
    if (!made.Make(&parent)) return;
    auto& cell = made.transform->Add<StorePurchaseItemNewController>();
    cell.view = made;
    cell.pack = &pack;
    made.BuyButtonButton->OnClick([&cell] { cell.OnBuyButtonClick(); });
    made.FreeButtonButton->OnClick([&cell] {
        if (!StoreSaleModel::Instance().TakeFree(*cell.pack, StoreUINewController::Extra())) cell.Refresh();
    });
    made.SpinButtonButton->OnClick([&cell] {
        if (StoreSaleModel::Sale sale = StoreSaleModel::Instance().GetGemSaleConfig(cell.pack->Id))
            StoreSaleBuyGetSpinSpinController::Open(sale);
        else
            cell.Refresh();
    });
    TipBubble::ShowOnTap(*made.InfoButtonButton, [&cell] {
        StoreSaleModel::Sale sale = StoreSaleModel::Instance().GetGemSaleConfig(cell.pack->Id);
        if (sale) TipBoxController::ShowTipMsg(sale->Description(), *cell.view.InfoButtonTransform);
    });
    cell.Keep(EventDispatcher::Listen([&cell](const RefreshPurchaseStoreEvent&) { cell.Refresh(); }));
    cell.Refresh();
}

void StorePurchaseItemNewController::Refresh() {
    view.IconImage->SetSprite("StoreAtlas/StoreAtlas:" + pack->Image);
    view.MoreText->SetText(pack->Discount > 0 ? Text("UI_store_buygems_more_desc_text", fmt::format("{:.0f}", pack->Discount * 100)) : "");
    StoreSaleModel::Sale sale = StoreSaleModel::Instance().GetGemSaleConfig(pack->Id);
    order = StoreSaleModel::Instance().OrderOf(*pack);
    StoreUINewController::ShowTag(*view.TagImage, *view.TagWordText, *pack);
    if (StoreSaleModel::Instance().HasGemSaleLive() && !StoreSaleModel::Instance().GetNewRovaItem()) view.TagTransform->SetActive(false);
    ShowSale(sale.get());
}

void StorePurchaseItemNewController::ShowSale(const StoreSaleConfigModel* sale) {
    const StoreSaleModel& sales = StoreSaleModel::Instance();
    const StoreUIModel& store = StoreUIModel::Instance();
    int times = sale ? sale->Times() : 1;
    bool cheaper = sale && sales.IsSecondDiscountDiscount(*sale);
    bool free = sale && sales.IsBuyGetFreeFree(*sale), spin = sale && sales.IsBuyGetSpinSpin(*sale);
    view.GemsText->SetText(Utils::FormatNumber(pack->Amount * times));
    view.OldGemsText->SetText(Utils::FormatNumber(pack->Amount));
    view.TimesNumberText->SetText(fmt::format("X{}", times));
    view.PriceText->SetText(store.GetPrice(order.ShopItemId));
    view.OldPriceText->SetText(store.GetPrice(pack->Id));
    view.OldGemsTransform->SetActive(times > 1);
    view.TimesTransform->SetActive(times > 1);
    view.OldPriceTransform->SetActive(cheaper);
    view.PriceTransform->SetAnchors({cheaper ? 0.32f : 0, 0.2f}, {1, 0.88f});   // the old price stands beside it
    view.BuyButtonTransform->SetActive(!free && !spin);
    view.FreeButtonTransform->SetActive(free);
    view.SpinButtonTransform->SetActive(spin);
    view.InfoButtonTransform->SetActive(sale && (!sale->IsForNewChefs() || sale->HasRandomBonus()));
    bool counts = sale && sale->StoreSaleType != StoreSaleGemType::HandselMultiples;
    view.SaleTransform->SetActive(counts);
    view.GemsTransform->SetLocal({0, counts ? 19.0f : 0});   // the deal needs room below them
    view.MoreTransform->SetLocal({0, counts ? -10.0f : -59});
    if (!counts) return;

    int needed = sale->FullPacks();
    view.SaleBuyText->SetText(sale->BuyText());
    view.SaleGetText->SetText(sale->GetText());
    view.ProgressTransform->SetActive(needed > 1);
    view.ProgressNumberText->SetText(fmt::format("{}/{}", std::min(sales.BuyCount(*sale), needed), needed));
}

void StorePurchaseItemNewController::OnBuyButtonClick() {
    order.Extra = StoreUINewController::Extra();
    Orders::Instance().Buy(order);
}
