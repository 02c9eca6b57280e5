#include "game/world/Notice3Controller.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/LevelTables.h"
#include "game/config/Text.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

WINDOW(Notice3Controller, Notice3Controller::Path)

Notice3Controller* Notice3Controller::Open(int levelId, const std::string& name) {
    return UIManager::Instance().OpenWindow<Notice3Controller>(Path, UIWindowType::PopupTip, [&](Notice3Controller& window) {
        window.view.NoteTextMesh->SetText(Text("UI_notice3_text", Text(name)));
        // Without a restaurant for this level, the template's text stays: it comes with a later restaurant.
        std::string number = CommonUtils::GetWorldIdByLevelId(levelId) ? CommonUtils::GetDisplayIDByLevelId(levelId) : "";
        if (number.empty()) return;
        Label& text = *window.view.LevelTextMesh;
        std::string level = Text("&key.UI_common_text_LevelLabel") + " " + number;
        int map = CommonUtils::GetMapIdByLevelId(levelId);
        const MapConfig* other = map == ClientMgr::Instance().CurrMapId() ? nullptr : GameConfigManager::Instance().GetMapconfig(map);
        if (other) text.SetFontSize(32);             // levels count from 1 in each restaurant, so its name is needed
        text.SetText(other ? Text(other->MapName) + "\n" + level : level);
    });
}

void Notice3Controller::PrivateAwake() {
    view.OkButtonButton->OnClick([this] { Close(); });
}
