#pragma once

// What the main window of an event with levels of its own is besides a window.
class ActivityMainUI {
public:
    virtual ~ActivityMainUI() = default;
    virtual void OnOpen(bool recommendLevel) = 0;   // with the next level offered at once
};
