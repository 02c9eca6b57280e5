// How far the row of won levels is: beside the window before a level, and after a won one.
#pragma once

#include "engine/core/Component.h"
#include "views/WinStreakStartUiScheduleView.h"

class WinStreakStartUiScheduleController : public Component {
public:
    // Null when it does not run. Beside a level that is yet to be played a tap explains it.
    static WinStreakStartUiScheduleController* Create(Node& parent, int levelId = 0);
    void CountWin();                                 // the one that was just booked

private:
    void Show(float part);
    WinStreakStartUiScheduleView view;
};
