// Shows the goal before a level begins.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelCollection;

class GameTargetShowUIController : public UIWindow {
public:
    static GameTargetShowUIController* Open(LevelCollection& level, std::function<void()> done);
};
