#include "game/boot/SceneFsmUpgradeShop.h"

#include "game/restaurant/oldupgrades/UpgradeCookerController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

void SceneFsmUpgradeShop::Enter(SceneParm target) {
    const auto parm = std::get<EnterUpgradeShopParm>(target);
    // A restaurant without such a shop has its upgrades in the lobby.
    if (!UpgradeCookerController::Open(parm.MapId, parm.LevelId)) ClientMgr::Instance().BeforeEnterWorld({});
}

void SceneFsmUpgradeShop::Exit() {
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
}
