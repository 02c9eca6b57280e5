// After a won level: shows what it has paid.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelCollection;

class LevelVictoryUIController : public UIWindow {
public:
    static LevelVictoryUIController* Open(LevelCollection& level);
};
