// How far the row of won levels is: beside the window before a level, and after a won one.
#pragma once

#include "engine/core/Component.h"
#include "views/WinStreakStartUiScheduleView.h"

class WinStreakStartUiScheduleController : public Component {
public:
    static WinStreakStartUiScheduleController* Create(Node& parent);   // null when it does not run
    void CountWin();                                 // the one that was just booked

private:
    void Show(float part);
    WinStreakStartUiScheduleView view;
};
