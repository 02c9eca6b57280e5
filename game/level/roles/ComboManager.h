// Counts guests served in a row.
#pragma once

class Customer;
class LevelCollection;

class ComboManager {
public:
    void ResetByGame();
    void Tick(float seconds);
    void Pause();
    void Resume();
    void AddCombo(Customer& customer);
    void SetNextComboAndTickTime(bool resetTime);    // the time for the next one has changed

    ::LevelCollection* LevelCollection = nullptr;
};
