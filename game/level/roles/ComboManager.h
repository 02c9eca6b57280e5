// Counts dishes served in quick succession: from 1 to 5, and then from 1 again.
#pragma once

class Customer;
class LevelCollection;

class ComboManager {
public:
    void ResetByGame();
    void Tick(float seconds);
    void Pause() { isPause = true; }
    void Resume() { isPause = false; }
    void AddCombo(Customer& customer);
    void SetNextComboAndTickTime(bool resetTime);    // looks up the time for the next dish; `resetTime` restarts it

    ::LevelCollection* LevelCollection = nullptr;
    int currentComboCount = 0;                       // 0 = none

private:
    bool isPause = false;
    float nextTick = 0, nextFullTick = 0;            // seconds left for the next dish, and seconds it had at first
};
