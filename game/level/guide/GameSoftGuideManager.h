// Hints for early levels: if the player hesitates, a finger points at what is ready for a guest, and soon it gets dark around it. The
// HUD shows both until the next touch, until the guest no longer waits, or until a guide, a pause or another finger comes.
#pragma once

#include "engine/core/Manager.h"

class Customer;
class LevelCollection;

class GameSoftGuideManager : public Manager<GameSoftGuideManager> {
public:
    void OnGameStart(LevelCollection& level);        // also when the level continues after another chance
    void OnGameEnd();
    void Pause();
    void Resume() { paused = false; }

private:
    struct Hint {
        Ref<Customer> guest;                         // the guest who can be served
        int area = 0;                                // what it points at; 0 = nothing
    };

    void InitImmediately() override;
    void Step() override;
    Hint Find() const;
    void StopShow();

    std::weak_ptr<LevelCollection> level;            // the current level, if it has hints
    Hint hint;
    bool paused = true;
    bool isFirst = false;                            // the first hint of a level comes at once
    float time = 0;                                  // seconds since the last touch, or since it last looked for a hint
};
