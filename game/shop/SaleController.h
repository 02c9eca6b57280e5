// One offer, or two side by side, as long as they last or until he buys one. The server can send another design of it (UI/Sale/Sale1
// ...), which builds on this one.
#pragma once

#include "game/services/MonetizationEvents.h"
#include "game/shop/SaleModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/SaleView.h"

class SaleController : public WindowOf<SaleView> {
public:
    using IsLeft = std::function<bool(const SaleConfig&)>;   // whether the player may buy one more
    static SaleController* Open(const std::vector<SaleModel::Sale>& sales, const BIIAPExtra& extra, IsLeft isLeft);

private:
    void Show(const std::vector<SaleModel::Sale>& sales, const BIIAPExtra& extra, IsLeft isLeft);
    void RefreshView();
    void Buy(const SaleModel::Sale& sale);

    std::vector<SaleModel::Sale> sales;
    BIIAPExtra extra;                                        // what is said of each purchase
    IsLeft isLeft;
};
