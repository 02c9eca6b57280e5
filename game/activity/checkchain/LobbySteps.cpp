// The steps of the lobby itself.
#include "game/activity/checkchain/CheckStep.h"
#include "game/lobby/MainUIController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/WorldController.h"

CHECK_STEP(CheckEndWorldCallBack) {
    std::function<void()> left = std::exchange(ClientMgr::Instance().EndWorldCallBack, {});
    if (left) left();
    return static_cast<bool>(left);
}

// The keys of the next restaurant are complete. They fly to the map, and there to its door; nobody else speaks meanwhile.
CHECK_STEP(CheckCollectFragGuider) {
    ClientMgr& client = ClientMgr::Instance();
    auto* lobby = UIManager::Instance().GetUIWindow<MainUIController>("Common/MainUI");
    bool flies = client.WorldController ? client.WorldController->ShowNewRestaurant() : lobby && lobby->FlyKeys();
    return flies ? CheckAnswer::Rest() : false;
}
