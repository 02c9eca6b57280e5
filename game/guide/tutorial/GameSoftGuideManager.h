// A finger points at the next thing to do when the player of an early level hesitates. The HUD shows it. Any touch takes the hint away;
// who follows it soon gets the next one.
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
    // What a guest waits for is ready at an area, and what is pointed at there.
    struct Hint {
        Ref<Customer> guest;
        int food = 0, area = 0, checkedFood = 0, checkedArea = 0;
        explicit operator bool() const { return static_cast<bool>(guest); }
    };

    void InitImmediately() override;
    void Step() override;
    Hint Find() const;
    bool Holds(const Hint& found) const;             // nobody has served him, and it is still there
    void StopShow();

    std::weak_ptr<LevelCollection> level;            // the one that is played
    Hint hint;                                       // the one that is shown
    bool paused = true;
    bool isLed = false;                              // his last touch has followed one: the next one comes sooner,
    Ref<Customer> led;                               // soonest for the same guest
    float time = 0;                                  // seconds with something to do and without a touch
};
