// The way back to the main thread, and the last moment to put things away.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"

#include <mutex>

class MainLoop : public Service<MainLoop> {
public:
    // From any thread: runs at the beginning of the next frame, in the order of the calls.
    void Post(std::function<void()> function);

    // The game is paused or quits, and may not come back: what must not be lost is written now.
    Signal<> Leaving;

    void Run();   // called by the frame

private:
    std::mutex lock;
    std::vector<std::function<void()>> posted;
};
