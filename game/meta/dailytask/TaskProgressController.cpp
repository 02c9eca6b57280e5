#include "game/meta/dailytask/TaskProgressController.h"

#include "engine/core/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/ui/Label.h"
#include "game/config/BonusTables.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/economy/RewardUtils.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/SceneWipe.h"

static constexpr float filling = 2, staying = 1;     // seconds

void TaskProgressController::Created() {
    if (!view.Make(&Owner())) return;
    view.transform->SetActive(false);
    progress = EventDispatcher::Listen([this](const DailyTaskProgressEvent&) { Next(); });
    Next();
}

void TaskProgressController::Next() {
    DailyTaskModel& tasks = DailyTaskModel::Instance();
    for (int next = 0; slot < 0 && next < DailyTaskModel::Slots; ++next) {
        const TaskConfig* task = tasks.GetTask(next);
        float seen = tasks.LastNotifyProgress[static_cast<size_t>(next)];
        if (!task || seen >= static_cast<float>(std::min(tasks.GetProgress(next), task->Count))) continue;
        slot = next;
        shown = task;
        from = seen;
        to = static_cast<float>(std::min(tasks.GetProgress(next), task->Count));
        time = 0;
        view.transform->SetActive(true);
        view.IconImage->SetSprite(CommonUtils::WithCurrentWorldsCoin("UICommon:" + task->TaskIcon));
        view.NameText->SetText(Text(task->Name));
        view.DescText->SetText(Text(task->Desc, Utils::FormatNumber(task->Count)));
        Show(from);                                  // it only fills once no window hides the lobby
    }
}

void TaskProgressController::Show(float now) {
    view.FillImage->SetFill(Filled(Ratio(now, shown->Count)));
    view.CountText->SetText(fmt::format("{}/{}", Utils::FormatNumber(static_cast<int>(now)), Utils::FormatNumber(shown->Count)));
}

void TaskProgressController::Step() {
    if (slot < 0 || !view.transform) return;
    if (!CanvasGroup::InteractableAt(Owner()) || !SceneWipe::IsOpen()) return;   // a window or the wipe hides the lobby
    DailyTaskModel& tasks = DailyTaskModel::Instance();
    // In the window of the tasks. If the bar was full before that opened, it still tells what isn't collected yet.
    bool seen = time < filling ? tasks.LastNotifyProgress[static_cast<size_t>(slot)] >= to
                               : tasks.GetDailyTaskState(slot) == DailyTaskState::ENDED;
    time += Clock::Instance().RealDelta();
    if (tasks.GetTask(slot) == shown && !seen) {     // otherwise it was replaced by another task
        float now = std::lerp(from, to, std::min(time / filling, 1.0f));
        tasks.LastNotifyProgress[static_cast<size_t>(slot)] = now;   // the player may leave before the bar is full
        Show(now);
        if (time < filling + staying) return;
    }
    slot = -1;
    view.transform->SetActive(false);
    Next();
}
