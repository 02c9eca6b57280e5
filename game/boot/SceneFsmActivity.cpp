#include "game/boot/SceneFsmActivity.h"

#include "engine/motion/Tween.h"
#include "game/activity/XmasActivityModelHelper.h"
#include "game/activity/challenge/endless/EndlessActivityModel.h"
#include "game/activity/framework/ActivityMainUI.h"
#include "game/activity/framework/EActivityType.h"
#include "game/world/ClientMgr.h"
#include "game/lobby/MainUIController.h"
#include "game/net/DownloadManager.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"

// An event that has ended meanwhile may have none any more: then the player goes on to the world map.
static void OpenMainUI(const std::string& path, bool recommendLevel) {
    MainUIController::Open();
    auto open = [recommendLevel](ActivityMainUI& window) { window.OnOpen(recommendLevel); };
    if (!UIManager::Instance().OpenWindow<ActivityMainUI>(path, UIWindowType::Fixed, open)) ClientMgr::Instance().BeforeEnterWorld({});
}

void SceneFsmActivity::Enter(SceneParm target) {
    const auto parm = std::get<EnterActivityParm>(target);
    switch (parm.ActivityType) {
    case EActivityType::OPS_EVENT_TYPE_XMAS_BELL: return XmasActivityModelHelper::Instance().CreateBellActivityScene();
    case EActivityType::OPS_EVENT_TYPE_ENDLESS:
        return OpenMainUI(EndlessActivityModel::Instance().GetResFolder() + "/EndlessMainUI", parm.RecommendLevel);
    case EActivityType::OPS_EVENT_TYPE_NO_DIE_CHALLENGE: return OpenMainUI("NoDieChallenge/NoDieChallengeWorld", parm.RecommendLevel);
    default: return ClientMgr::Instance().BeforeEnterWorld({});
    }
}

void SceneFsmActivity::Exit() {
    Tweens::Below(UIRoot::Instance().Owner()).Complete();
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
    DownloadManager::Instance().AbortAllDownloadTask();
}
