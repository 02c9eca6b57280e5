// Keeps the statistics of the level that is being tried.
#pragma once

#include "engine/core/Manager.h"
#include "game/services/LevelInfo.h"

class LevelCollection;

class GameBIManager : public Manager<GameBIManager> {
public:
    void EnterLevel(const LevelCollection& level, bool isRetry);   // a new try begins, and with it a new record

    ::LevelInfo LevelInfo;
};
