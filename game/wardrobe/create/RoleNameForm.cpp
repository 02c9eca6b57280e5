#include "game/wardrobe/create/RoleNameForm.h"

#include "engine/ui/Controls.h"
#include "engine/ui/InputField.h"
#include "game/net/AccountManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/wardrobe/create/SurnameConfigManager.h"

COMPONENT(RoleNameForm)

void RoleNameForm::Created() {
    if (!view.FindChildren(Owner(), false)) return;
    Keep(view.InputFieldInputField->EndEdit.Add([this](const std::string& text) {
        if (!text.empty()) name = text;
    }));
    view.RandomButtonButton->OnClick([this] {
        PickRandomName();
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideClickRandomName);
    });
    view.FinishButtonButton->OnClick([this] { Finish(); });
    view.ReturnButtonButton->OnClick([this] { Cancelled(); });
}

void RoleNameForm::Begin(Gender whose) {
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideCreateRoleName);
    bool isBack = !name.empty() && gender == whose;  // the player had left this page to look at another one
    gender = whose;
    if (isBack) return;
    if (!AccountManager::Instance().HasBindFacebook()) return PickRandomName();
    view.InputFieldInputField->SetText(StorageManager::Instance().GetStorage<StorageCommon>().FacebookName);
    name = view.InputFieldInputField->Text();        // without what a field can't show, such as a line break
    if (name.empty()) PickRandomName();
}

void RoleNameForm::PickRandomName() {
    name = SurnameConfigManager::Instance().RandomName(gender);
    view.InputFieldInputField->SetText(name);
}

void RoleNameForm::Finish() {
    if (!SurnameConfigManager::Accepts(name)) return CommonUtils::ShowCommonTip("&key.UI_CreateRoleUI_InvalidName");
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideCreateRoleNameComplete);
    Named(name);
}
