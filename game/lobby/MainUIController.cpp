#include "game/lobby/MainUIController.h"

#include "engine/ui/Controls.h"
#include "game/boot/ClientMgr.h"
#include "game/boot/SceneFsm.h"
#include "game/economy/TopUIController.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/ui/windows/UIManager.h"

WINDOW(MainUIController, "Common/MainUI")

MainUIController* MainUIController::Open(bool) {
    return UIManager::Instance().OpenWindow<MainUIController>("Common/MainUI", UIWindowType::Fixed);
}

void MainUIController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    StartObj = view.StartButtonTransform;
    Owner().GetBelow<TopUIController>()->SetData({}, true);
    view.StartButtonButton->OnClick([this] { OnClickStart(); });
    bool onMap = SceneFsm::Instance().GetCurrSceneType() == SceneType::World;
    view.StartButtonTransform->SetActive(!onMap);
    view.ReturnButtonTransform->SetActive(onMap);
    view.ReturnButtonButton->OnClick([this] { OnClickDiningBtn(); });
}

void MainUIController::Init(std::shared_ptr<LevelCollection> next) { level = next; }

void MainUIController::OnClickStart() {
    if (std::shared_ptr<LevelCollection> next = level.lock()) EnterGamePreController::Play(next);
}

// From the world map back into the restaurant that he was in.
void MainUIController::OnClickDiningBtn() {
    ClientMgr& client = ClientMgr::Instance();
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = client.GetCurrLevelIdInCurMap()});
}
