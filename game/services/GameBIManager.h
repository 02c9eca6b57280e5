// Keeps the statistics of the level that is being tried.
#pragma once

#include "engine/core/Manager.h"
#include "game/services/LevelInfo.h"

class GameBIManager : public Manager<GameBIManager> {
public:
    void EnterLevel(int levelId, bool isRetry);   // a new try begins, and with it a new record

    ::LevelInfo LevelInfo;
};
