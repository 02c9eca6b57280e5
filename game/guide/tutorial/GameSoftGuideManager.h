// Points at the next thing to do when the player hesitates.
#pragma once

#include "engine/core/Manager.h"

class LevelCollection;

class GameSoftGuideManager : public Manager<GameSoftGuideManager> {
public:
    void OnGameStart(LevelCollection& level);
    void OnGameEnd();
    void Pause();
    void Resume();
};
