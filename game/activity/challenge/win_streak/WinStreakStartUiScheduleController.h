// How long the winning streak is: beside the window before a level, and in the victory window.
#pragma once

#include "engine/core/Component.h"
#include "views/WinStreakStartUiScheduleView.h"

class WinStreakStartUiScheduleController : public Component {
public:
    // Null if it doesn't run. With `levelId`, a level that is yet to be played, a tap explains it.
    static WinStreakStartUiScheduleController* Create(Node& parent, int levelId = 0);
    Routine CountWin();                              // animates the win that was just recorded

private:
    void Show(float part);
    WinStreakStartUiScheduleView view;
};
