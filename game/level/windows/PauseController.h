// The game stands still: on, anew, or out.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelCollection;

class PauseController : public UIWindow {
public:
    static PauseController* Open(LevelCollection& level);
};
