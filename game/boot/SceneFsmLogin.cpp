/*
 * Resets the session and shows the title. When no title window opens, the login is carried on at
 * once, so the player isn't left on an empty screen.
 */
#include "game/character/role/RoleManager.h"
#include "game/core/MusicUtils.h"
#include "game/lobby/LoginController.h"
#include "game/scenes/FsmState.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/UIManager.h"
#include "game/wardrobe/create/CreateRoleUIModel.h"
#include "game/world/ClientMgr.h"

// The title screen, where the player logs in.
class SceneFsmLogin : public FsmState {
public:
    void Enter(SceneParm parm) override;
    void Exit() override;
};

SCENE(Login, SceneFsmLogin)

void SceneFsmLogin::Enter(SceneParm) {
    RoleManager::Instance().Clear();
    ClientMgr::Instance().Clear();
    CommonUtils::PlayMusic("bgm_title");
    if (!LoginController::Open()) LoginController::EnterAfterLogin(false);   // without a title window: straight into the game
}

void SceneFsmLogin::Exit() {
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
    // Comes after the windows are cleared, because CreateRoleUIController still asks this model on
    // closing whether it is waiting.
    CreateRoleUIModel::Instance().PostClear();
}
