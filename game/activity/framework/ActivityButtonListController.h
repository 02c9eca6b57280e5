// The buttons of running activities at the lobby's right edge.
#pragma once

#include "engine/core/Component.h"

class MainUIController;

class ActivityButtonListController : public Component {
public:
    Routine ReloadFromData();

    Ref<::MainUIController> MainUIController;   // whose list it is
};
