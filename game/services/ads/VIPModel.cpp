#include "game/services/ads/VIPModel.h"

#include "game/save/StorageCook.h"
#include "game/services/ads/VIPPurchaseUIController.h"
#include "game/shop/store/Orders.h"

GOODS(VIP) { return VIPModel::Instance().Deliver(); }

// An order that was late is in nobody's hands any more: he is told, and not asked to buy it again.
bool VIPModel::Deliver() {
    PlayerSave().IsVIP = true;
    if (buying) return true;
    VIPPurchaseUIController::CloseOpen();
    Orders::Instance().Tell("UI_vip_welcome");
    return true;
}

bool VIPModel::IsVIP() const { return PlayerSave().IsVIP; }

void VIPModel::Buy(std::function<void(bool)> done) {
    if (IsVIP()) {
        if (done) done(true);
        return;
    }
    buying = true;
    Orders::Instance().Buy({.ShopItemId = ShopItem}, [this, done = std::move(done)](bool owned) {
        buying = false;
        if (done) done(owned);
    });
}

void VIPModel::DEBUG_VIP(const std::string& text) { PlayerSave().IsVIP = !text.empty(); }
