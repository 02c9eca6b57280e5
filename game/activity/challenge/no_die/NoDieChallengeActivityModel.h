// A ladder of levels, back to the last landing after a fall.
#pragma once

#include "engine/core/Manager.h"

class NoDieChallengeActivityModel : public Manager<NoDieChallengeActivityModel> {
public:
    void ForceBackToCheckPoint(int activityLevelId);        // its level was lost or left
};
