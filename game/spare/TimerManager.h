#pragma once

#include "engine/core/Manager.h"

// Calls whoever asked once a frame, for what is no component and has no step of its own.
class TimerManager : public Manager<TimerManager> {
public:
    void AddDelegate(std::function<void(float seconds)> callback);   // stays to the end

private:
    void Step() override;

    Signal<float> timerDelegates;
};
