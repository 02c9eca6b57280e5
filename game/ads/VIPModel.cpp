#include "game/ads/VIPModel.h"

#include "game/ads/VIPPurchaseUIController.h"
#include "game/save/StorageCook.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUINewController.h"

GOODS(VIP) { return VIPModel::Instance().Deliver(); }

// If an order arrives late, no caller waits for it: so the player is told here, and the window that offers it is closed.
bool VIPModel::Deliver() {
    PlayerSave().IsVIP = true;
    if (buying) return true;
    VIPPurchaseUIController::CloseIfOpen();
    Orders::Instance().Notify("UI_vip_welcome");
    return true;
}

bool VIPModel::IsVIP() const { return PlayerSave().IsVIP; }

void VIPModel::Buy(std::function<void(bool)> done) {
    if (IsVIP()) {
        if (done) done(true);
        return;
    }
    buying = true;
    Orders::Instance().Buy({.ShopItemId = ShopItem, .Extra = StoreUINewController::Extra()}, [this, done = std::move(done)](bool owned) {
        buying = false;
        if (done) done(owned);
    });
}

void VIPModel::DEBUG_VIP(const std::string& text) { PlayerSave().IsVIP = !text.empty(); }
