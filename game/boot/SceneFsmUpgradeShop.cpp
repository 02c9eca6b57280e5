#include "game/restaurant/oldupgrades/UpgradeCookerController.h"
#include "game/scenes/FsmState.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

// The older upgrade shop, a scene of its own.
class SceneFsmUpgradeShop : public FsmState {
public:
    void Enter(SceneParm parm) override;
    void Exit() override;
};

SCENE(UpgradeShop, SceneFsmUpgradeShop)

void SceneFsmUpgradeShop::Enter(SceneParm target) {
    const auto parm = std::get<EnterUpgradeShopParm>(target);
    // A restaurant without such a shop has its upgrades in the lobby.
    if (!UpgradeCookerController::Open(parm.MapId, parm.LevelId)) ClientMgr::Instance().BeforeEnterWorld({});
}

void SceneFsmUpgradeShop::Exit() {
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
}
