/*
 * Runs the window that sells one or two offers. Open picks the template and passes the offers to
 * Show, which keeps them, starts the countdown and listens for changes. Each change leads to
 * RefreshView, which rebuilds the cards or closes the window once nothing can be bought. A tap on
 * a card goes through Buy to Orders, and a delivered purchase closes the window.
 */
#include "game/shop/SaleController.h"

#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/services/OpsEvent.h"
#include "game/shop/SaleOffer.h"
#include "game/shop/SaleUpdateEvent.h"
#include "game/shop/store/Orders.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"

// DesignOf compares against this registration, so a new design must be listed here or its sales
// open with "Common/Sale".
WINDOW(SaleController, "Common/Sale", "Sale/Sale1", "Sale/Sale2", "Sale/Sale3", "HolidaySale/SpecialOffer1", "HolidaySale/SpecialOffer2")

// The server may name any template; only those of this window are accepted.
static std::string DesignOf(const SaleConfig& sale) {
    // Tries the name as it is, then inside "Sale/": "Sale1" is found as "Sale/Sale1", while
    // "HolidaySale/SpecialOffer1" already matches in the first round.
    for (const std::string& path : {sale.ShowUI, "Sale/" + sale.ShowUI})
        if (WindowRegistry::Find(path) == WindowRegistry::Find("Common/Sale") && Templates::Instance().Has("UI/" + path)) return path;
    return "Common/Sale";
}

// `sales` must not be empty, as the first offer chooses the template. The lambda holds the
// arguments by reference, so it must run before Open returns.
SaleController* SaleController::Open(const std::vector<SaleModel::Sale>& sales, const BIIAPExtra& extra, CanStillBuy canStillBuy) {
    return UIManager::Instance().OpenWindow<SaleController>(DesignOf(*sales.front()), UIWindowType::PopupTip, [&](SaleController& window) {
        window.Show(sales, extra, std::move(canStillBuy));
    });
}

void SaleController::Show(const std::vector<SaleModel::Sale>& shown, const BIIAPExtra& from, CanStillBuy canBuy) {
    // The copied pointers keep these offers alive even after SaleModel has replaced its own list.
    sales = shown;
    extra = from;
    canStillBuy = std::move(canBuy);
    // The first offer supplies the title and the end time for the whole window.
    const SaleConfig& first = *sales.front();
    if (sales.size() == 1) {                         // a single card as wide as two would look empty
        Panel()->SetWidth(640);
        view.OffersTransform->SetWidth(440);
    }
    view.TitleTextText->SetTerm(first.Title.empty() ? "UI_sale_title" : first.Title);
    ShowTimeLeft(*view.TimerTransform, *view.TimeLeftText, first.EndTime, [this] { Close(); });
    Keep(EventDispatcher::Listen([this](const RefreshPurchaseStoreEvent&) { RefreshView(); }));
    Keep(EventDispatcher::Listen([this](const SaleUpdateEvent&) { RefreshView(); }));   // the server may end a sale early
    RefreshView();
    SaleModel::Report(first, OpsEventAction::PopMain);
}

void SaleController::RefreshView() {
    // A sold-out offer stays visible, marked as sold, as long as another one can still be bought.
    if (std::ranges::none_of(sales, [this](const SaleModel::Sale& sale) { return canStillBuy(*sale); })) return Close();
    CommonUtils::DestroyAllChildren(*view.OffersTransform);
    for (const SaleModel::Sale& sale : sales) {
        SaleOffer offer{.Name = sale->Name, .Rewards = SaleModel::OrderOf(*sale).Rewards, .ShopItemId = sale->ShopItemId};
        offer.Pictures = sale->Pictures;
        int first = sale->RewardItemList.front();
        if (!sale->Name.empty()) {                   // a package of boosts
            offer.Icon = CommonUtils::GetRewardImage(first);
            // The default prefix is "x"; a package shows its amounts without it.
            offer.Prefix.clear();
        } else {
            // Diamonds get the large place even if they aren't the first reward; without diamonds
            // the first reward takes it.
            offer.LargeReward = offer.Rewards.Find(DiamondReward) ? DiamondReward : first;
        }
        if (int percent = sale->DiscountPercent())
            offer.Discount = Text("UI_sale_off", percent);
        // The lambda holds its own pointer to the sale, so a later tap doesn't depend on this
        // loop's variable.
        SaleOfferView card = MakeSaleOffer(*view.OffersTransform, offer, [this, sale] { Buy(sale); });
        if (card.transform) ShowSold(card, !canStillBuy(*sale));
    }
}

void SaleController::Buy(const SaleModel::Sale& sale) {
    const ShopConfig* product = GameConfigManager::Instance().GetShopConfig(sale->ShopItemId);
    // The first offer stands for both, and the product tells which one it was. A sale for all players is always alone.
    const bool alone = extra.placement == MonetizationIAPEventPlacement::PlacementSale;
    SaleModel::Report(*sales.front(), OpsEventAction::Purchase, product && !alone ? product->Product_Id : "");
    Order order = SaleModel::OrderOf(*sale);
    order.Extra = extra;
    // The purchase can finish after the window is gone, hence the Ref and its check. If nothing
    // was delivered, the window stays open.
    Orders::Instance().Buy(std::move(order), [window = Ref<SaleController>(this)](bool delivered) {
        if (delivered && window) window->Close();
    });
}
