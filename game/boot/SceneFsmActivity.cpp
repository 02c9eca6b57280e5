#include "engine/motion/Tween.h"
#include "game/downloads/DownloadManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/lobby/CheckChain.h"
#include "game/lobby/MainUIController.h"
#include "game/scenes/FsmState.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"

// The home of an event that has levels of its own and fills a whole scene: ActivityLevelInterface::HasScene.
class SceneFsmActivity : public FsmState {
public:
    void Enter(SceneParm parm) override;
    void Exit() override;
};

SCENE(Activity, SceneFsmActivity)

// If the event has ended since, it may have no home any more: then the player goes on to the world map.
void SceneFsmActivity::Enter(SceneParm target) {
    const auto parm = std::get<EnterActivityParm>(target);
    MainUIController::Open();
    UIRoot::Instance().mRoot().Add<CheckChain>();   // for the back key: no messages open here
    if (!ActivityUtils::OpenHome(parm.ActivityType, parm.RecommendLevel)) ClientMgr::Instance().BeforeEnterWorld({});
}

void SceneFsmActivity::Exit() {
    Tweens::Below(UIRoot::Instance().Owner()).Complete();
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
    DownloadManager::Instance().AbortAllDownloadTask();
    if (CheckChain* chain = CheckChain::Instance()) chain->Destroy();
}
