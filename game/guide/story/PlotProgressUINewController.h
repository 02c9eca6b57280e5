// The way to the next chef's box, after a level was won.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelCollection;

class PlotProgressUINewController : public UIWindow {
public:
    static bool Check(LevelCollection& level);              // false: it has nothing to show, and does not open
};
