// Shows one offer, or two side by side, until they end or the player buys one. The server can choose another template (UI/Sale/Sale1
// ...), which extends this window's.
#pragma once

#include "game/services/MonetizationEvents.h"
#include "game/shop/SaleModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/SaleView.h"

class SaleController : public WindowOf<SaleView> {
public:
    using CanStillBuy = std::function<bool(const SaleConfig&)>;   // whether the player may buy one more
    static SaleController* Open(const std::vector<SaleModel::Sale>& sales, const BIIAPExtra& extra, CanStillBuy canStillBuy);

private:
    void Show(const std::vector<SaleModel::Sale>& sales, const BIIAPExtra& extra, CanStillBuy canStillBuy);
    void RefreshView();
    void Buy(const SaleModel::Sale& sale);

    std::vector<SaleModel::Sale> sales;
    BIIAPExtra extra;                                        // for analytics, sent with each purchase
    CanStillBuy canStillBuy;
};
