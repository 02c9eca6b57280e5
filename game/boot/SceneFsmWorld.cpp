#include "engine/core/PerRun.h"
#include "engine/motion/Animations.h"
#include "engine/motion/Tween.h"
#include "game/downloads/DownloadManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/lobby/CheckChain.h"
#include "game/lobby/MainUIController.h"
#include "game/lobby/worldmap/WorldController.h"
#include "game/lobby/worldmap/WorldScrollMapController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/ReputationManager.h"
#include "game/scenes/FsmState.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/ActivityModel.h"
#include "game/shop/CommonSaleModel.h"
#include "game/shop/SpecialOfferSaleModel.h"
#include "game/ui/windows/BGComment.h"
#include "game/ui/windows/HidesScene.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

// The world map, under the lobby's bars.
class SceneFsmWorld : public FsmState {
public:
    void Enter(SceneParm parm) override;
    void Update(float seconds) override;
    void Exit() override;
};

SCENE(World, SceneFsmWorld)

// Which world's map the player has seen last, and how far it was scrolled.
struct LastView {
    int worldId = 0;
    float position = 0;
};
static PerRun<LastView> lastView;

void SceneFsmWorld::Enter(SceneParm target) {
    const auto parm = std::get<EnterWorldParm>(target);
    ClientMgr& client = ClientMgr::Instance();
    client.EnterWorld(parm.WorldId);
    NewUpgradeManager::Instance().EnterWorld(parm.WorldId);
    ReputationManager::Instance().EnterWorld(parm.WorldId);
    if (parm.IsOtherEnter) {
        int map = client.GetCurWorldMaxUnlockMap(parm.WorldId);
        int passed = client.GetHighestWonLevel(map);
        client.SetCurrMapId(map);
        client.SetLastFightLevelId(passed ? passed : CommonUtils::GetLevelId(map, 1));
    }
    WorldModel* world = client.GetWorldModel();
    if (!world) return SceneFsm::Instance().BackToLogin();

    // The lobby's buttons lie over the map.
    WorldScrollMapController* scroll = WorldScrollMapController::Open();
    if (!scroll) return SceneFsm::Instance().BackToLogin();
    MainUIController::Open();
    MainUIController::RefreshContactUsRedPoint();
    Node& root = UIRoot::Instance().mRoot();
    auto& map = root.Add<WorldController>();
    map.Init(*world, *scroll, parm);
    // The map opens where the player has left it, and after a journey at the end from which they come.
    if (lastView->worldId != parm.WorldId) *lastView = {parm.WorldId, parm.WorldId < lastView->worldId ? 1.0f : 0.0f};
    scroll->JumpTo(lastView->position);
    if (parm.AutoMapID != -1) map.ScrollToMap(parm.AutoMapID);
    if (parm.NeedToEnd) scroll->JumpTo(1);
    ActivityModel::Instance().TryPullActivityRes();
    CommonSaleModel::Instance().TryPullBundleRes();
    SpecialOfferSaleModel::Instance().TryPullBundleRes();

    auto& chain = root.Add<CheckChain>();
    chain.OpenAnimationMapId = parm.OpenAnimationMapId;
    ActivityUtils::OpenHome(parm.HomeOf, false);
    chain.Run(chain.Arrive(parm.OpenAnimationMapId == -1 ? 0.5f : 1.8f));   // a new restaurant opens before a window covers it
}

// The map stands still behind a window that dims or hides it, like the restaurant: see SceneFsmGame::Update.
void SceneFsmWorld::Update(float /*seconds*/) {
    const WorldController* map = WorldController::Instance();
    const bool still = map && map->ScrollMapController && (BGComment::IsDark() || HidesScene::Any());
    Animations::Instance().PauseBelow(still ? &map->ScrollMapController->Owner() : nullptr);
}

void SceneFsmWorld::Exit() {
    Tweens::Below(UIRoot::Instance().Owner()).Complete();
    WorldController* map = WorldController::Instance();
    if (map && map->ScrollMapController) lastView->position = std::clamp(map->ScrollMapController->GetHorizontalPosition(), 0.0f, 1.0f);
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
    DownloadManager::Instance().AbortAllDownloadTask();
    if (map) map->Destroy();
    if (CheckChain* chain = CheckChain::Instance()) chain->Destroy();
}
