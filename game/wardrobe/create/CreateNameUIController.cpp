#include "game/wardrobe/create/CreateNameUIController.h"

#include "game/save/StorageCook.h"
#include "game/ui/windows/UIManager.h"
#include "game/wardrobe/create/RoleNameForm.h"

WINDOW(CreateNameUIController, "CreateRole/CreateNameUI")

CreateNameUIController* CreateNameUIController::Open() {
    return UIManager::Instance().OpenWindow<CreateNameUIController>("CreateRole/CreateNameUI", UIWindowType::PopupTip);
}

void CreateNameUIController::PrivateAwake() {
    RoleNameForm& form = *view.SelectNameView.transform->Get<RoleNameForm>();
    form.Begin(static_cast<Gender>(PlayerSave().RoleData.Gender.Get()));
    Keep(form.Cancelled.Add([this] { Close(); }));
    Keep(form.Named.Add([this](const std::string& name) {
        PlayerSave().RoleData.RoleName = name;
        Close();
    }));
}
