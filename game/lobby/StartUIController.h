// Shows a level of the world map before it is played: its goal, and the boosts for it.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelModel;

class StartUIController : public UIWindow {
public:
    static StartUIController* Open(std::shared_ptr<LevelModel> level);
};
