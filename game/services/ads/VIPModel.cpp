#include "game/services/ads/VIPModel.h"

#include "game/save/StorageCook.h"
#include "game/shop/store/Orders.h"

GOODS(VIP) {
    PlayerSave().IsVIP = true;
    return true;
}

bool VIPModel::IsVIP() const { return PlayerSave().IsVIP; }

void VIPModel::Buy(std::function<void(bool)> done) {
    if (!IsVIP()) return Orders::Instance().Buy({.ShopItemId = ShopItem}, std::move(done));
    if (done) done(true);
}

void VIPModel::DEBUG_VIP(const std::string& text) { PlayerSave().IsVIP = !text.empty(); }
