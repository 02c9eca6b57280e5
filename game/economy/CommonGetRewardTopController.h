// Lays the currency bar over a window and lets rewards fly into it.
#pragma once

#include "engine/core/Geometry.h"
#include "game/ui/windows/UIWindow.h"

struct RewardFlight {
    int ID = 0, AddCount = 0;                               // the reward, which the player has already
    Vec2 SrcPos;                                            // in the world
};

class CommonGetRewardTopController : public UIWindow {
public:
    static void Open(const std::vector<RewardFlight>& flights, Node& root, std::function<void()> done = {});
};
