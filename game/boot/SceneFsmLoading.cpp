#include "game/boot/SceneFsmLoading.h"

#include "engine/core/Scene.h"
#include "game/boot/LoadingController.h"
#include "game/net/DownloadManager.h"
#include "game/net/ResourcesManager.h"
#include "game/ui/windows/UIManager.h"

static constexpr const char* loadingScene = "LoadingScene";

SceneFsmLoading::SceneFsmLoading() {
    Scene::Instance().AddScene(loadingScene, [] { Scene::Instance().Make("LoadingCtr").Add<LoadingController>(); });
}

void SceneFsmLoading::Enter(SceneParm target) {
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
    Scene::Instance().Load(loadingScene);   // removes what the last scene left behind
    ResourcesManager::Instance().UnLoadAllCache();
    Scene::Instance().FindFirst<LoadingController>()->SetThroughParm(std::move(target));
}

void SceneFsmLoading::Exit() {
    if (LoadingController* controller = Scene::Instance().FindFirst<LoadingController>()) controller->Owner().Destroy();
    UIManager::Instance().HideLoading();
    DownloadManager::Instance().AbortAllDownloadTask();
}
