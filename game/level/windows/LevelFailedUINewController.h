// After a lost level: once more, improve something, or back to the lobby.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelCollection;

class LevelFailedUINewController : public UIWindow {
public:
    static LevelFailedUINewController* Open(LevelCollection& level);
};
