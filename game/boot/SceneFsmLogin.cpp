#include "game/boot/SceneFsmLogin.h"

#include "game/world/ClientMgr.h"
#include "game/character/create/CreateRoleUIModel.h"
#include "game/character/role/RoleManager.h"
#include "game/lobby/LoginController.h"
#include "game/ui/windows/UIManager.h"

void SceneFsmLogin::Enter(SceneParm) {
    RoleManager::Instance().Clear();
    ClientMgr::Instance().Clear();
    if (!LoginController::Open()) ClientMgr::Instance().EnterAfterLogin(false);   // without a title window: straight into the game
}

void SceneFsmLogin::Exit() {
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
    CreateRoleUIModel::Instance().PostClear();
}
