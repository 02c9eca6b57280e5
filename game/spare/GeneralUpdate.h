#pragma once

#include "engine/core/Manager.h"

// Runs each registered action once per frame. TimerManager also tells how long the frame took.
class GeneralUpdate : public Manager<GeneralUpdate> {
public:
    void Register(std::function<void()> action) {   // it can't be removed
        if (action) updates.Add(std::move(action)).Forever();
    }

private:
    void Step() override { updates(); }

    Signal<> updates;
};
