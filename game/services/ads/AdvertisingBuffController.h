// Offers videos before a level.
#pragma once

#include "game/ui/windows/UIWindow.h"

class LevelCollection;

class AdvertisingBuffController : public UIWindow {
public:
    static AdvertisingBuffController* Open(LevelCollection& level, std::function<void()> done);
};
