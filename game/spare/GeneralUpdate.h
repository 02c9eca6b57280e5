#pragma once

#include "engine/core/Manager.h"

// Runs each registered action once a frame. Who wants to know how long the frame took asks the TimerManager.
class GeneralUpdate : public Manager<GeneralUpdate> {
public:
    void Register(std::function<void()> action) {   // stays to the end
        if (action) m_Updates.Add(std::move(action)).Forever();
    }

private:
    void Step() override { m_Updates(); }

    Signal<> m_Updates;
};
