/*
 * Clears the stage between two scenes. Entering covers the view, closes windows and empties caches
 * around the load of an engine scene that holds little more than a LoadingController, which then
 * receives the target. Leaving removes that controller, lifts the cover and stops the downloads
 * still running.
 */
#include "engine/core/Scene.h"
#include "game/boot/LoadingController.h"
#include "game/downloads/DownloadManager.h"
#include "game/downloads/ResourcesManager.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/scenes/FsmState.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/UIManager.h"

// The loading screen between two scenes. LoadingController prepares the target and enters it.
class SceneFsmLoading : public FsmState {
public:
    SceneFsmLoading();
    void Enter(SceneParm target) override;
    void Exit() override;
};

SCENE(Loading, SceneFsmLoading)

static constexpr const char* loadingScene = "LoadingScene";

SceneFsmLoading::SceneFsmLoading() {
    Scene::Instance().AddScene(loadingScene, [] { Scene::Instance().Make("LoadingCtr").Add<LoadingController>(); });
}

void SceneFsmLoading::Enter(SceneParm target) {
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
    GameItemPool::Instance().HideAll();      // rewards may still fly
    Scene::Instance().Load(loadingScene);   // removes what the last scene left behind
    ResourcesManager::Instance().UnLoadAllCache();
    // This has to follow Load: the controller looked up here is made by the builder that the
    // constructor registered for the scene.
    Scene::Instance().FindFirst<LoadingController>()->SetThroughParm(std::move(target));
}

void SceneFsmLoading::Exit() {
    // The controller may be gone already, hence the check.
    if (LoadingController* controller = Scene::Instance().FindFirst<LoadingController>()) controller->Owner().Destroy();
    UIManager::Instance().HideLoading();
    DownloadManager::Instance().AbortAllDownloadTask();
}
