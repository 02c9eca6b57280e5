#include "game/level/windows/PauseController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/weekly_win_streak/WinStreakNewModel.h"
#include "game/activity/checkchain/CheckChainModel.h"
#include "game/activity/framework/EActivityType.h"
#include "game/boot/LocalizationManager.h"
#include "game/core/OwnedBy.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/level/windows/ExitController.h"
#include "game/level/windows/GameUIController.h"
#include "game/lobby/SetModel.h"
#include "game/social/GuildLeagueModel.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/LevelUtils.h"

WINDOW(PauseController, "Common/Pause")

PauseController* PauseController::Open(LevelCollection& level) {
    return UIManager::Instance().OpenWindow<PauseController>("Common/Pause", UIWindowType::Normal, [&](PauseController& window) { window.Init(level); });
}

void PauseController::PrivateAwake() {
    SetModel& settings = SetModel::Instance();
    view.BGMToggleToggle->SetQuietly(!settings.MusicClose());
    view.AudioToggleToggle->SetQuietly(!settings.SoundClose());
    Keep(view.BGMToggleToggle->Changed.Add([&settings](bool on) { settings.SetMusicClose(!on); }));
    Keep(view.AudioToggleToggle->Changed.Add([&settings](bool on) { settings.SetSoundClose(!on); }));
    view.ContinueButtonButton->OnClick([this] { Close(); });
    view.ExitButtonButton->OnClick([this] { OnClickExit(); });
    view.ReplayButtonButton->OnClick([this] { OnClickReplay(); });
}

void PauseController::Init(LevelCollection& paused) {
    level = paused.SceneFsmGame->lvCollection;
    int number = paused.IsUseActivityTimeline() ? paused.ActivityLevelId : CommonUtils::GetLevelIndex(paused.LevelId);
    view.TitleTextText->SetText(LocalizationManager::Instance().GetLocalizedString("UI_levelstart_level_empty") + std::to_string(number));
    // The levels of events are left and begun in their own ways.
    bool ordinary = paused.ActivityType == EActivityType::NONE;
    view.ExitButtonTransform->SetActive(ordinary);
    view.ReplayButtonTransform->SetActive(ordinary);
    GameEventDispatcher::Dispatch(GamePauseEvent{});
}

void PauseController::OnCloseWindow(bool) {
    if (!level.expired()) GameEventDispatcher::Dispatch(GameResumeEvent{});
}

void PauseController::OnClickExit() {
    std::shared_ptr<LevelCollection> paused = level.lock();
    if (!paused) return;
    auto ask = OwnedBy(*this, std::function([this, paused] {
        ExitController::Open(*paused, [] {
            UIManager::Instance().CloseWindow("Common/Pause");
            WinStreakNewModel::Instance().ResetWinCount(true);
        });
    }));
    if (!GameUIController::TryWaringBeforeFailing(*paused, {}, ask, false)) ask();
}

void PauseController::OnClickReplay() {
    WinStreakNewModel::Instance().TryResetWinCount(OwnedBy(*this, std::function([this] {
        std::shared_ptr<LevelCollection> paused = level.lock();
        if (!paused) return;
        CheckChainModel::Instance().NoCheck21 = true;
        WinStreakNewModel::Instance().ResetWinCount(true);
        GuildLeagueModel::Instance().SendInfo(*paused->LevelResult);
        paused->LevelResult->SendEvent(false);
        CloseWindowWithinUIMgr();
        paused->MapRoot->Leave();
        GameStaticMemberManager::Instance().IsRetryUINow = true;
        EnterGamePreController::Play(paused);
    })));
}
