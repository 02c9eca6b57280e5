// Where a restaurant is downloaded, unlocked and entered.
#pragma once

#include "game/ui/windows/UIWindow.h"

class NewRestaurantController : public UIWindow {
public:
    static NewRestaurantController* Open(int mapId, bool needGuide, std::function<void()> done = {});
};
