// Tells at which level something unlocks.
#pragma once

#include "game/ui/windows/UIWindow.h"

class Notice3Controller : public UIWindow {
public:
    static Notice3Controller* Open(int levelId);
};
