// Asks whether the level shall be left.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelCollection;

class ExitController : public UIWindow {
public:
    static ExitController* Open(LevelCollection& level, std::function<void()> stay = {});
};
