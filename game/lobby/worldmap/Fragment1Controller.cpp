#include "game/lobby/worldmap/Fragment1Controller.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "game/world/LevelModel.h"
#include "game/world/LevelUtils.h"

WINDOW(Fragment1Controller, Fragment1Controller::Path)

Fragment1Controller* Fragment1Controller::Open(const KeyBoxModel& box) {
    return UIManager::Instance().OpenWindow<Fragment1Controller>(Path, UIWindowType::PopupTip,
                                                                 [&box](Fragment1Controller& window) { window.Init(box); });
}

void Fragment1Controller::Init(const KeyBoxModel& box) {
    int keys = KeyModel::Instance().KeyCount();
    std::string held = std::to_string(keys);
    if (keys < box.NeedKeyCount) held = "<color=#D52122>" + held + "</color>";
    view.KeysText->SetText(fmt::format("{}/{}", held, box.NeedKeyCount));
    view.FindButtonButton->OnClick([this, round = CommonUtils::GetRoundIdByLevelId(box.TheLevelModel->Idx())] {
        Close();
        if (WorldController* map = WorldController::Instance()) map->ScrollToFirstKey();
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventFindKey, std::to_string(round));
    });
}
