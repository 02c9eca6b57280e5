#include "game/activity/challenge/win_streak/WinStreakStartUiScheduleController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/win_streak/WinStreakActivityDescriptionController.h"
#include "game/activity/challenge/win_streak/WinStreakActivityModel.h"
#include "game/core/Ratio.h"
#include "game/services/OpsEvent.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/SceneWipe.h"

WinStreakStartUiScheduleController* WinStreakStartUiScheduleController::Create(Node& parent, int levelId) {
    const WinStreakActivityModel& streak = WinStreakActivityModel::Instance();
    WinStreakStartUiScheduleView view;
    if (!streak.IsActivityOpened() || !view.Make(&parent)) return nullptr;
    auto& schedule = view.transform->Add<WinStreakStartUiScheduleController>();
    schedule.view = view;
    if (levelId > 0) view.Button->OnClick([levelId] {
        if (!WinStreakActivityDescriptionController::Open()) return;
        const WinStreakActivityModel& asked = WinStreakActivityModel::Instance();
        int wins = std::min(asked.GetWinLevelContinuousAmount(), asked.GetLevelCountLimitWithReward());
        asked.Report(OpsEventAction::PopHelp, std::to_string(levelId), std::to_string(wins));
    });
    view.TimerTransform->SetActive(levelId > 0);
    CommonUtils::CountDown(*view.TimeText, [] { return WinStreakActivityModel::Instance().GetActivityLeftTime(); });
    schedule.Show(streak.GetActivatedPercent());
    return &schedule;
}

void WinStreakStartUiScheduleController::Show(float part) {
    view.FillImage->SetFill(part);
    view.DoneTransform->SetActive(part >= 1);
    view.CountText->SetText(WinStreakActivityModel::Instance().Progress());
}

// If the streak was complete before, nothing moves.
Routine WinStreakStartUiScheduleController::CountWin() {
    const WinStreakActivityModel& streak = WinStreakActivityModel::Instance();
    float from = Ratio(streak.GetWinLevelContinuousAmount() - 1, streak.GetLevelCountLimitWithReward()), to = streak.GetActivatedPercent();
    if (from >= 1) co_return;
    Show(std::max(from, 0.0f));
    co_await SceneWipe::Opened();
    Sound::Instance().PlayEffect("sfx_winstreak_pancake");
    Tween::Value(std::max(from, 0.0f), to, 1.4f, [this](float part) { view.FillImage->SetFill(part); })
        .OnComplete([this, to] {
            Show(to);
            if (to >= 1) CommonUtils::DoScale(Owner());
        })
        .On(*this);
}
