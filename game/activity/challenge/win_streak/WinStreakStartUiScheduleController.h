// How far the row of won levels is, beside a window.
#pragma once

class Node;

class WinStreakStartUiScheduleController {
public:
    static WinStreakStartUiScheduleController* Create(Node& parent);   // null when it cannot be made
};
