// The player closes the game's window. It closes at once, unless a handler keeps it open because something would be lost:
//     Keep(WindowClosing::Instance().Asked.Add([this](bool& closes) { closes = !AskFirst(); }));
#pragma once

#include "engine/core/Clock.h"
#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"
#include "engine/ui/Pointer.h"

class WindowClosing : public Service<WindowClosing> {
public:
    Signal<bool&> Asked;
    bool Ask() {
        double now = Clock::Instance().Uptime();   // also goes on while the game is minimised
        if (now - keptAt < Pointers::doubleClickTime) return false;   // the second half of a double click doesn't answer the question
        bool closes = true;
        Asked(closes);
        if (!closes) keptAt = now;
        return closes;
    }

private:
    double keptAt = -1;
};
