#pragma once

#include "engine/core/Manager.h"

// Calls the registered functions once per frame, for code that is no component and so has no Step of its own.
class TimerManager : public Manager<TimerManager> {
public:
    void AddDelegate(std::function<void(float seconds)> callback);   // it can't be removed

private:
    void Step() override;

    Signal<float> timerDelegates;
};
