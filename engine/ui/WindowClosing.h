// The player closes the game's window. It closes at once, unless a handler keeps it open because something would be lost:
//     Keep(WindowClosing::Instance().Asked.Add([this](bool& closes) { closes = !AskFirst(); }));
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"

class WindowClosing : public Service<WindowClosing> {
public:
    Signal<bool&> Asked;
    bool Ask() {
        bool closes = true;
        Asked(closes);
        return closes;
    }
};
