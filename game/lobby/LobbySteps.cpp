// Steps of the check chain that belong to the lobby itself: see CheckStep.h.
#include "game/guide/checkchain/CheckStep.h"
#include "game/shop/SaleModel.h"
#include "game/world/ClientMgr.h"

// Loading screens do this, too, but a player who stays in one restaurant sees none for hours.
CHECK_STEP(TheFirstCheck) {
    SaleModel::RequestSeasons();
    return false;
}

CHECK_STEP(CheckEndWorldCallBack) {
    std::function<void()> callback = std::exchange(ClientMgr::Instance().EndWorldCallBack, {});
    if (callback) callback();
    return static_cast<bool>(callback);
}
