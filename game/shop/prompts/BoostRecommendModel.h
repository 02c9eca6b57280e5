// Suggests a boost to whoever tries a level again that he cannot win.
#pragma once

#include "engine/core/Manager.h"

class LevelCollection;
struct BoostConfig;

class BoostRecommendModel : public Manager<BoostRecommendModel> {
public:
    static bool Counts(const LevelCollection& level);        // an ordinary one or one of a feast, but none of a challenge
    int GetContinuousFailureNum() const;                     // levels begun since the last win
    void AddContinuousFailureNum();
    void RecoverContinuousFailureNum();                      // one was won

    // The boost that would have helped in the level just lost; null when it is too early for advice, or there is none to give.
    const BoostConfig* Recommend(const LevelCollection& lost) const;
    void OpenBoostRecommendNotice(const BoostConfig& boost); // a moment later, over the window in which the level begins anew
};
