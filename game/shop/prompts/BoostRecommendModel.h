// Suggests a boost after levels lost in a row.
#pragma once

#include "engine/core/Manager.h"

class LevelCollection;

class BoostRecommendModel : public Manager<BoostRecommendModel> {
public:
    void AddContinuousFailureNum();
    void RecoverContinuousFailureNum();                      // that one did not count
    Routine CheckOpenBoostRecommendNotice(LevelCollection& level);
};
