// The waiting overlay: blocks taps at once and shows its spinner only when the wait gets long.
#pragma once

#include "engine/core/Manager.h"

#include <functional>

class WaitingManager : public Manager<WaitingManager> {
public:
    // Seconds until it goes by itself, and until it can be seen. Both begin anew when it is open already.
    void OpenWindow(float timeOut = 30, float delayTime = 0);
    // It goes with `whose`, if that is gone before the answer: nobody else would close it. When it goes without an answer `left` runs:
    // what comes late must not disturb him.
    void OpenWindow(float timeOut, float delayTime, Object& whose, std::function<void()> left = {});
    void CloseWindow();
    bool IsOpening() const;
};
