#include "game/lobby/Notice3Controller.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/LevelUtils.h"

WINDOW(Notice3Controller, Notice3Controller::Path)

Notice3Controller* Notice3Controller::Open(int levelId) {
    return UIManager::Instance().OpenWindow<Notice3Controller>(Path, UIWindowType::PopupTip, [levelId](Notice3Controller& window) {
        // What comes with a later restaurant only says so.
        std::string number = CommonUtils::GetWorldIdByLevelId(levelId) ? CommonUtils::GetDisplayIDByLevelId(levelId) : "";
        if (!number.empty()) window.view.LevelTextMesh->SetText(Text("&key.UI_common_text_LevelLabel") + " " + number);
    });
}

void Notice3Controller::PrivateAwake() {
    view.OkButtonButton->OnClick([this] { Close(); });
}
