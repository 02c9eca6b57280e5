// How far the day's tasks are, beside their button.
#pragma once

#include "engine/core/Component.h"

class TaskProgressController : public Component {
    void Created() override;
};
