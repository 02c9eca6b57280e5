// The week's row of won levels.
#pragma once

#include "engine/core/Manager.h"

class WinStreakNewModel : public Manager<WinStreakNewModel> {
public:
    bool IsOpen() const;
    void AddPoint();                                        // a level begins
    void TryAddWinCount(std::function<void()> done);        // a level was won: shows it, then goes on
    void TryResetWinCount(std::function<void()> done);      // one was lost
    void ResetWinCount(bool continuous);
    void CreatPoint(Node& parent);                          // its hang tag
};
