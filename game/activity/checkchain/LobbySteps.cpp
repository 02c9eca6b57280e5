// The steps of the lobby itself.
#include "game/activity/checkchain/CheckStep.h"
#include "game/boot/LoadingController.h"
#include "game/world/ClientMgr.h"

// Loading screens do this, too, but a player who stays in one restaurant sees none for hours.
CHECK_STEP(TheFirstCheck) {
    LoadingController::RequestSeasons();
    return false;
}

CHECK_STEP(CheckEndWorldCallBack) {
    std::function<void()> left = std::exchange(ClientMgr::Instance().EndWorldCallBack, {});
    if (left) left();
    return static_cast<bool>(left);
}
