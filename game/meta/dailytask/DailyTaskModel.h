// The day's tasks.
#pragma once

#include "engine/core/Manager.h"

enum class DailyTaskBonusState { CLAM, ENDED, ONTASK };      // can be claimed, was claimed, not yet

class DailyTaskModel : public Manager<DailyTaskModel> {
public:
    void Init();
    void RefreshAllEventListene();                           // counts from now on for the save as it is
    bool ShouldShowTaskIcon() const;
    DailyTaskBonusState GetDailiTaskBonusState() const;      // of what all tasks bring together

    float checkTime = 0;                                     // seconds until it looks again
};
