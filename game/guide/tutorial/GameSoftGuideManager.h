// When the player of an early level hesitates, a finger points at what is ready for a guest, and soon it gets dark around it. The HUD
// shows both, until any touch, or until that guest waits no more.
#pragma once

#include "engine/core/Manager.h"

class Customer;
class LevelCollection;

class GameSoftGuideManager : public Manager<GameSoftGuideManager> {
public:
    void OnGameStart(LevelCollection& level);        // also when it goes on after another chance
    void OnGameEnd();
    void Pause();
    void Resume() { paused = false; }

private:
    struct Hint {
        Ref<Customer> guest;                         // whom it helps to serve
        int area = 0;                                // what it points at; 0 = nothing
        bool dark = false;                           // around it
    };

    void InitImmediately() override;
    void Step() override;
    Hint Find() const;
    void StopShow();

    std::weak_ptr<LevelCollection> level;            // the one that is played
    Hint hint;                                       // the one that is shown
    bool paused = true;
    bool isFirst = false;                            // the first one of a level comes at once
    float time = 0;                                  // seconds without a touch, and from the finger on anew
};
