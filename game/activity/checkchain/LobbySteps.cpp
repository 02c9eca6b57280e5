// The steps of the lobby itself.
#include "engine/core/PerRun.h"
#include "game/activity/checkchain/CheckStep.h"
#include "game/boot/SceneFsm.h"
#include "game/config/LevelTables.h"
#include "game/economy/KeyModel.h"
#include "game/lobby/RedPointCenter.h"
#include "game/world/ClientMgr.h"
#include "game/world/NewRestaurantController.h"
#include "game/world/RestaurantModel.h"
#include "game/world/WorldModel.h"

CHECK_STEP(CheckEndWorldCallBack) {
    std::function<void()> left = std::exchange(ClientMgr::Instance().EndWorldCallBack, {});
    if (left) left();
    return static_cast<bool>(left);
}

// The keys for the next restaurant are there. He hears of it once; then the way there is the map's.
CHECK_STEP(CheckUnlockMap) {
    static PerRun<int> told;
    ClientMgr& client = ClientMgr::Instance();
    int next = client.CurrMapId() + 1;
    if (SceneFsm::Instance().GetCurrSceneType() != SceneType::Game || client.IsMap99 || client.IsUnlock(next) || *told == next) return false;
    WorldModel* world = client.GetWorldModel();
    const RestaurantModel* restaurant = world ? world->GetRestaurantModelById(next) : nullptr;
    if (!restaurant || !restaurant->mMapConfig->OpenOrClosed || KeyModel::Instance().KeyCount() < restaurant->NeedKeyCount) return false;
    *told = next;
    RedPointCenter::Instance().Set("world", 1);
    return NewRestaurantController::Open(next, true) != nullptr;
}
