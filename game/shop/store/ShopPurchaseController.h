// Shows a pack of gems or a bag that the player has just bought. The goods are theirs already.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/shopPurchaseView.h"

struct Order;

class ShopPurchaseController : public WindowOf<shopPurchaseView> {
public:
    static constexpr const char* Path = "Common/shopPurchase";
    static void Open(const Order& order);            // after those that are still shown

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void SetData(const Order& order);

    int gems = 0;
};
