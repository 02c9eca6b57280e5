// Shows what has lost a level.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelCollection;

class GameFailMaskController : public UIWindow {
public:
    static GameFailMaskController* Open(LevelCollection& level, std::function<void()> done);
};
