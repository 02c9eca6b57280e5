// Runs functions on the main thread, and tells when to save because the game may end.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"

#include <mutex>

class MainLoop : public Service<MainLoop> {
public:
    // May be called on any thread. Functions run at the beginning of the next frame, in the order of the calls.
    void Post(std::function<void()> function);

    // The game is paused or quits, and may not come back: handlers save now what must not be lost.
    Signal<> Leaving;

    void Run();   // called once a frame

private:
    std::mutex lock;
    std::vector<std::function<void()>> posted;
};
