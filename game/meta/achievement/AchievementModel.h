// What the player has achieved.
#pragma once

#include "engine/core/Manager.h"

class AchievementModel : public Manager<AchievementModel> {
public:
    void Init();
    void RefreshAllEventListene();                           // counts from now on for the save as it is
    bool ShouldShowAchievementIcon() const;
};
