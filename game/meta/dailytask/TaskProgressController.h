// Shows, beside the button for the tasks, what each has gained since the player last saw it, one after the other.
#pragma once

#include "engine/core/Component.h"
#include "views/TaskProgressView.h"

struct TaskConfig;

class TaskProgressController : public Component {
    void Created() override;
    void Step() override;
    void Next();
    void Show(float now);

    TaskProgressView view;
    Subscription progress;
    int slot = -1;                                   // the task that is shown; -1 if none is
    const TaskConfig* shown = nullptr;
    float from = 0, to = 0, time = 0;                // progress at the start and end; seconds since it appeared
};
