// The waiting overlay: blocks taps at once, and shows its spinner at once or after a delay.
#pragma once

#include "engine/core/Manager.h"

#include <functional>

class WaitingManager : public Manager<WaitingManager> {
public:
    // Seconds until the overlay closes by itself, and until it becomes visible. If it is open already, both start again.
    void OpenWindow(float timeOut = 30, float delayTime = 0);
    // Also closes if `owner` is destroyed, since nobody else would close the overlay then. `expired` runs if it closes by itself, so that
    // the caller can ignore a late answer.
    void OpenWindow(float timeOut, float delayTime, Object& owner, std::function<void()> expired = {});
    void CloseWindow();
    bool IsOpening() const;
};
