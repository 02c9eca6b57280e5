// An older window after a won level. It also pays the level's diamonds, and can be left for the world map.
#pragma once

#include "game/level/windows/LevelVictoryUIController.h"

class LevelCompletedUIController : public LevelVictoryUIController {
public:
    static constexpr const char* Path = "Common/LevelCompletedUI";
    static LevelCompletedUIController* Open(LevelCollection& level);

private:
    void PayDiamonds();
};
