// A pack of gems on the shelf.
#pragma once

#include "engine/core/Component.h"
#include "game/shop/store/Orders.h"
#include "views/StorePurchaseItemNewView.h"

struct StoreSaleConfigModel;

class StorePurchaseItemNewController : public Component {
public:
    static void Create(Node& parent, const ShopConfig& pack);

private:
    void Refresh();
    void ShowSale(const StoreSaleConfigModel* sale);
    void OnBuyButtonClick();

    StorePurchaseItemNewView view;
    const ShopConfig* pack = nullptr;
    Order order;                                     // made when shown, so that the player gets what they saw
};
