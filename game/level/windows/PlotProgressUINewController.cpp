#include "game/level/windows/PlotProgressUINewController.h"

#include "engine/sound/Sound.h"
#include "game/core/OwnedBy.h"
#include "game/economy/RovaSprintOpenBoxUIController.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/windows/RovaSprintGroupController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"

WINDOW(PlotProgressUINewController, PlotProgressUINewController::Path)

// Whether there are boxes ahead, and the win has brought the player closer.
static bool HasProgress(const LevelCollection& won) {
    const ClientMgr& client = ClientMgr::Instance();
    if (client.GetCurrLevelIdInCurMap() != won.LevelId + 1) return false;
    StageRewardModel boxes;
    boxes.Init1(client.CurrMapId(), won.LevelId);
    return !boxes.IsFinished;
}

bool PlotProgressUINewController::Check(LevelCollection& won, UIWindow& victory) {
    if (!HasProgress(won)) return false;
    auto show = [&](PlotProgressUINewController& window) {
        window.view.RovaSprintGroupView.transform->Get<RovaSprintGroupController>()->Init(ClientMgr::Instance().CurrMapId(), won.LevelId);
        window.Run(window.CheckAnimation(won.LevelResult));
    };
    if (!UIManager::Instance().OpenWindow<PlotProgressUINewController>(Path, UIWindowType::PopupTip, show)) return false;
    UIManager::Instance().WhenClosed(Path, victory, [&victory] { victory.CloseWindowWithinUIMgr(); });
    return true;
}

void PlotProgressUINewController::OnCloseWindow(bool) { Sound::Instance().StopEffect(progressSoundId); }

Routine PlotProgressUINewController::CheckAnimation(std::shared_ptr<LevelResult> won) {
    const RewardList& opened = won->BoxRewards;
    constexpr float growTime = 0.7f, restTime = 0.3f;
    progressSoundId = Sound::Instance().PlayEffect("sfx_ui_Utility_ProcessBar", true);
    view.RovaSprintGroupView.transform->Get<RovaSprintGroupController>()->Advance(growTime);
    co_await Seconds(growTime);
    Sound::Instance().StopEffect(progressSoundId);
    if (opened.Empty()) co_await Seconds(restTime);
    std::function<void()> exit = [this] { Run(Exit()); };
    RovaSprintOpenBoxUIController::Open(std::exchange(won->ComingBox, {}), OwnedBy(*this, exit));
    if (opened.Empty()) co_return;
    co_await Seconds(0.3f);                          // the box covers this window now: without it, the window would return only to leave
    Panel()->SetActive(false);
    Owner().Find("Host")->SetActive(false);
}

// The window closes once the scene wipe covers the screen.
Routine PlotProgressUINewController::Exit() {
    if (SceneWipe* wipe = UIRoot::Instance().Wipe()) wipe->Close();
    co_await SceneWipe::Closed();
    CloseWindowWithinUIMgr();
}
