// Offers another chance in a level that is lost. Whoever takes it is told by one of the revive events (GameEvents.h).
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelCollection;

class ReviveUIController : public UIWindow {
public:
    static ReviveUIController* Open(LevelCollection& level);     // null: no chance is offered, the level is lost
};
