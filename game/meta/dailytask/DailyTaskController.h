// The day's tasks and the chests of the week.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/DailyTaskView.h"

struct TaskConfig;

class DailyTaskController : public WindowOf<DailyTaskView> {
private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void Refresh();
    void ShowTasks(bool report);                     // `report`: tells analytics of the offered videos
    void ShowTask(int slot, DailyTaskItemView& row, bool report);
    void ShowStages();
    void Land(int points);                           // the bar fills with them
    void OnClickStage(size_t place);
    void OnClickTask(int slot, DailyTaskItemView& row);
    void AskToReplace(int slot);                     // asks whether to replace this task for a video
    void Claim(int slot, DailyTaskItemView& row);
    void GoTo(const TaskConfig& task);

    int flying = 0;                                  // points on their way to the bar; they are booked already
};
