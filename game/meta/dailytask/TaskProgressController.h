// Shows beside the tasks' button what they have gained since the player saw it last, one after the other.
#pragma once

#include "engine/core/Component.h"
#include "views/TaskProgressView.h"

struct TaskConfig;

class TaskProgressController : public Component {
    void Created() override;
    void Step() override;
    void Next();

    TaskProgressView view;
    Subscription progress;
    int slot = -1;                                   // the one that is shown
    const TaskConfig* shown = nullptr;
    float from = 0, to = 0, time = 0;                // of its progress; seconds since it is shown
};
