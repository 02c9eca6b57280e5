#include "game/wardrobe/create/CreateRoleUIModel.h"

#include "engine/core/Random.h"
#include "game/character/role/RoleManager.h"
#include "game/core/GameDay.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/ui/windows/UIManager.h"
#include "game/wardrobe/create/CreateRoleUIController.h"
#include "game/world/ClientMgr.h"

// Copies the player number into the character, if the server has given one by now.
static void UpdatePlayerId() {
    StorageRole& role = PlayerSave().RoleData;
    if (role.PlayerId->empty() || role.PlayerId == "0") role.PlayerId = std::to_string(CurrentPlayerId());
}

bool CreateRoleUIModel::IsCreated() const { return PlayerSave().RoleData.CreatedTime != 0; }

void CreateRoleUIModel::Open(std::function<void(bool)> done) {
    waiting.push_back(std::move(done));
    if (IsCreated()) return Finish(false);
    if (waiting.size() > 1) return;   // the window is open already
    if (!CreateRoleUIController::Open()) CreateRole(RoleData::New(Random::Instance().Between(0, 1) ? Gender::Female : Gender::Male));
}

void CreateRoleUIModel::CreateRole(const RoleData& chosen, const std::string& name) {
    if (IsCreated()) return Finish(false);
    StorageRole& role = PlayerSave().RoleData;
    role.RoleName = name;
    role.Gender = chosen.gender;
    role.DefaultSuit = chosen.defaultSuit;
    role.Skin = chosen.skin;
    role.CreatedTime = GameDay::Now();
    ::Role& player = *RoleManager::Instance().mainRole();
    for (auto& [type, owned] : chosen.ownedParts)
        for (int part : owned.parts) player.SetOwnedPart(type, part);
    for (int suit : chosen.ownedSuit) player.SetOwnedSuit(suit);
    player.Wear(chosen);
    Finish(ClientMgr::Instance().MaxLevel() == 0);
}

void CreateRoleUIModel::Finish(bool created) {
    UpdatePlayerId();
    for (auto& done : std::exchange(waiting, {}))
        if (done) done(created);
}

void CreateRoleUIModel::PostClear() {
    waiting.clear();   // their callers are gone
    SignIn = {};
    UIManager::Instance().CloseWindow("CreateRole/CreateRoleUI");
}
