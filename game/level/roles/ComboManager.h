// Counts dishes that are served one soon after the other: 1 to 5, and then anew.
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
    void SetNextComboAndTickTime(bool resetTime);    // the time for the next one has changed

    ::LevelCollection* LevelCollection = nullptr;
    int currentComboCount = 0;                       // 0 = none

private:
    bool isPause = false;
    float nextTick = 0, nextFullTick = 0;            // seconds that are left for the next one, and that there were
};
