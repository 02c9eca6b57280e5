// The restaurant as the player sees it: he scrolls through the dining hall, and zooms to the kitchen for a level.
#pragma once

#include "engine/core/Component.h"

class MapRootController : public Component {
public:
    void Enter();                                    // begins the level
    void Exit();                                     // ends it and brings the lobby back
    void OnGameWin();
    void OnGameFail();                               // no further chance was taken
    void OpenVictoryWindow();
    void ScrollTo(float place, bool snap, std::function<void()> done = {});   // 0 = the kitchen's end, 1 = the other one
};
