// The waiting overlay: blocks taps at once and shows its spinner only when the wait gets long.
#pragma once

#include "engine/core/Manager.h"

class WaitingManager : public Manager<WaitingManager> {
public:
    void OpenWindow(float timeOut, float delayTime = 0);    // seconds: until it goes by itself, and until it can be seen
    void CloseWindow();
    bool IsOpening() const;
};
