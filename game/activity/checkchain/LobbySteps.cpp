// The steps of the lobby itself.
#include "game/activity/checkchain/CheckStep.h"
#include "game/world/ClientMgr.h"

CHECK_STEP(CheckEndWorldCallBack) {
    std::function<void()> left = std::exchange(ClientMgr::Instance().EndWorldCallBack, {});
    if (left) left();
    return static_cast<bool>(left);
}
