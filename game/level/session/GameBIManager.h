// Keeps the statistics of the current attempt at a level.
#pragma once

#include "engine/core/Manager.h"
#include "game/services/LevelInfo.h"

class LevelCollection;

class GameBIManager : public Manager<GameBIManager> {
public:
    void EnterLevel(const LevelCollection& level, bool isRetry);   // starts a new attempt with a new record

    ::LevelInfo LevelInfo;
};
